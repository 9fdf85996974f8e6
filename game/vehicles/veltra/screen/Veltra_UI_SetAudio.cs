namespace Quarnby;

/// <summary>On or off.</summary>
public sealed class Veltra_UI_SetAudio : Veltra_UI_Dropdown
{
    protected override int Current => SoundListener.IsPaused ? 1 : 0;

    protected override void Choose(int index) => SoundListener.IsPaused = index == 1;
}
