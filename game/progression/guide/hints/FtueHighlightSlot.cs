namespace Quarnby;

/// <summary>One highlight that its owner moves from element to element.</summary>
public sealed class FtueHighlightSlot
{
    private FtuePulse? _pulse;
    private Node? _target;
    private FtueHighlightId _id;

    public Node? Target => _target.Live;

    /// <summary>Somebody else may have taken over the element meanwhile.</summary>
    private FtuePulse? OwnPulse => _pulse.Live is { IsShowing: true } pulse && pulse.Id == _id ? pulse : null;

    public void Set(FtueHighlightId id, Component? part) => Set(id, part.Live?.Node);

    public void Set(FtueHighlightId id, Node? element)
    {
        if (element == _target && id == _id && OwnPulse is not null)
            return;
        Clear();
        if (element.Live is not null)
            (_target, _id, _pulse) = (element, id, FtuePulse.Attach(id, element));
    }

    public void Clear()
    {
        if (OwnPulse is { IsPreview: false } pulse)
            pulse.Remove();
        (_pulse, _target) = (null, null);
    }
}
