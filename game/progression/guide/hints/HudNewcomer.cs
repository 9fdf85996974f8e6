namespace Quarnby;

/// <summary>
/// On a part of the HUD that <see cref="FtueNeedHints"/> introduces; without an id it comes with the first sale. Until then it takes no
/// room, but its keys work all the same.
/// </summary>
public sealed class HudNewcomer : Component
{
    private const float FadeSeconds = 0.6f;

    public string id = "";

    private bool _isAway;

    protected override void Frame()
    {
        if (FtueNeedHints.IsHudPartKnown(id) != _isAway)
            return;
        _isAway = !_isAway;
        var group = Node.GetOrAdd<AlphaGroup>();
        (group.CatchesTaps, Node.GetOrAdd<LayoutItem>().IsFree) = (!_isAway, _isAway);
        group.FadeTo(_isAway ? 0 : 1, _isAway ? 0 : FadeSeconds);
    }
}
