namespace Quarnby;

/// <summary>Shows one <see cref="FtueAim"/> at a time. In a window it leads the selection there too, so that one key presses it.</summary>
internal sealed class FtueAimDisplay
{
    private readonly FtueHighlightSlot _pulse = new(),
        _outline = new();

    /// <summary>The selection is led there once; after that it is the player's again.</summary>
    private Control? _ledTo;

    public void Show(FtueAim aim)
    {
        var element = aim.Target?.Node;
        if (element != _pulse.Target)
        {
            _ledTo = null;
            element?.GetInParents<ScrollView>()?.Show(element.Rect);
        }
        // A card that is its own button has room for one highlight.
        _outline.Set(aim.OutlineId, aim.Outline == element ? null : aim.Outline);
        _pulse.Set(aim.Id, element);
        if (aim.Target is Control control && control != _ledTo && TakesKeys(control))
            Interface.Selected = _ledTo = control;
    }

    public void Clear() => Show(default);

    private static bool TakesKeys(Control control) =>
        Input.Device != InputDevice.Touch && Modal.Topmost is not null && Modal.LetsKeysReach(control.Node);
}
