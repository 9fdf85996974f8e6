namespace Quarnby.Content;

/// <summary>
/// For parts of the HUD that mean nothing to somebody who has yet to sell a barrel: they join the others with the first sale,
/// and take no room before. Their keys work all the same.
/// </summary>
internal sealed class ComesWithFirstSale : Component
{
    private const float FadeSeconds = 0.6f;

    private bool _isAway;

    protected override void Frame()
    {
        if (FtueManager.Instance is not { } guide || guide.IsCorePhaseCompleted != _isAway)
            return;
        _isAway = !_isAway;
        var group = Node.GetOrAdd<AlphaGroup>();
        (group.CatchesTaps, Node.GetOrAdd<LayoutItem>().IsFree) = (!_isAway, _isAway);
        group.FadeTo(_isAway ? 0 : 1, _isAway ? 0 : FadeSeconds);
    }
}
