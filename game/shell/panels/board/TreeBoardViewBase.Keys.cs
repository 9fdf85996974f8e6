namespace Quarnby;

// W A S D and the right stick pan, − + and the triggers zoom, and the board follows the node that the arrows have reached.
public abstract partial class TreeBoardViewBase
{
    private const float PanUnitsPerSecond = 900,
        ZoomPerSecond = 3;

    /// <summary>The share of the viewport within which the arrows' node is kept: they only lead to neighbours in sight.</summary>
    private const float MiddleShare = 0.3f;

    private Control? _followed;

    private void FollowKeys()
    {
        if (WindowKeys.HeldAmount is not 0 and var closer)
            ZoomAround(Vector2.Zero, MathF.Pow(ZoomPerSecond, closer * Time.RealDelta));
        if (WindowKeys.HeldPan is var way && way != Vector2.Zero)
        {
            StopCamera();
            _pan -= way * PanUnitsPerSecond * Time.RealDelta;
            Apply();
        }
        FollowSelection();
    }

    private void FollowSelection()
    {
        if (Interface.Selected == _followed)
            return;
        _followed = Interface.Selected;
        if (_followed?.Node.Rect is not { } rect || !rect.Node.IsBelow(content.Node))
            return;
        var point = rect.ToOther(content, rect.LocalArea.Centre);
        var showsAll = Maths.Approximately(Zoom, _minZoom);
        if (!IsSeen(point, Viewport.Size * MiddleShare / 2))
            MoveCamera(Zoom, showsAll ? BoardBounds.Centre : point, animate: true);
    }
}
