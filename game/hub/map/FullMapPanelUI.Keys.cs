namespace Quarnby;

// W A S D and the right stick pan, − + and the triggers zoom. The arrows, the cross and the left stick step from place to place.
public sealed partial class FullMapPanelUI
{
    private const float ZoomPerSecond = 1.5f,
        PanPerSecond = 900;

    /// <summary>How much more a step aside counts than one ahead.</summary>
    private const float AsideCost = 2;

    /// <summary>The share of the viewport within which a place is kept that the arrows have reached.</summary>
    private const float MiddleShare = 0.6f;

    private KeyRepeat _arrows;
    private FullMapPOIIcon? _chosen;
    private bool _glidesToChosen;

    private void FollowKeys()
    {
        if (WindowKeys.HeldAmount is not 0 and var closer)
            SetZoom(Zoom + (closer * ZoomPerSecond * Time.RealDelta));
        if (WindowKeys.HeldPan is var way && way != Vector2.Zero)
            Pan(-way * PanPerSecond * Time.RealDelta);
        if (Input.HeldDirection is var direction && _arrows.Fires(direction != Vector2.Zero))
            StepToNextPlace(direction);
    }

    private void StepToNextPlace(Vector2 direction)
    {
        // The first step takes what is nearest to the middle, whichever way it lies.
        var next =
            _chosen.Live is { } from && IsSeen(from)
                ? _icons.Where(icon => Ahead(icon, from) > 0).MinBy(icon => Ahead(icon, from) + (AsideCost * Aside(icon, from)))
                : _icons.MinBy(icon => InViewport(icon).Length());
        if (next is null)
            return;
        Choose(next);
        _glidesToChosen = true;

        float Ahead(FullMapPOIIcon to, FullMapPOIIcon from) => Vector2.Dot(to.RectT.Position - from.RectT.Position, direction);
        float Aside(FullMapPOIIcon to, FullMapPOIIcon from) => Math.Abs(Vector2.Cross(to.RectT.Position - from.RectT.Position, direction));
    }

    private void Choose(FullMapPOIIcon icon)
    {
        (_chosen, _glidesToChosen) = (icon, false);
        tooltip.Show(icon.POI.Live, InViewport(icon));
    }

    private void FollowChosenPlace()
    {
        const float glide = 10;
        if (!tooltip.IsVisible || _chosen.Live is not { } icon)
            return;
        if (_glidesToChosen)
        {
            var reach = viewportRect.Size * MiddleShare / 2;
            var beyond = InViewport(icon) - Vector2.Clamp(InViewport(icon), -reach, reach);
            MoveTo(mapImageRect.Position - (beyond * Maths.EaseShare(glide, Time.RealDelta)));
        }
        tooltip.MoveTo(InViewport(icon));
    }

    private bool IsSeen(FullMapPOIIcon icon) => _glidesToChosen || viewportRect.LocalArea.Contains(InViewport(icon));

    private Vector2 InViewport(FullMapPOIIcon icon) => mapImageRect.Position + (icon.RectT.Position * Zoom);
}
