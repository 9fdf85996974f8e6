namespace Quarnby;

public enum FtueHighlightPreset
{
    PanelButton = 0,
    HudButton = 1,
    Frame = 2,
    FrameStatic = 3,
    Text = 4,
    Pointer = 5,
    Nudge = 6,
    PulseOnly = 7,
    Legacy = 8,
}
