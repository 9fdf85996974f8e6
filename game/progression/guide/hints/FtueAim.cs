namespace Quarnby;

/// <summary>The control that the player should press next, and the card or row around it. The default points at nothing.</summary>
internal readonly record struct FtueAim(FtueHighlightId Id, Component? Target, FtueHighlightId OutlineId = default, Node? Outline = null)
{
    public bool IsEmpty => Target is null && Outline is null;

    /// <summary>A button that can't be pressed isn't pointed at.</summary>
    public static FtueAim At(FtueHighlightId id, Button? button) => new(id, Clickable(button));

    public static Button? Clickable(Button? button) => button.Live is { IsInteractable: true, Node.IsActiveInTree: true } ? button : null;

    public FtueAim Framing(FtueHighlightId id, Node? outline) => this with { OutlineId = id, Outline = outline };
}
