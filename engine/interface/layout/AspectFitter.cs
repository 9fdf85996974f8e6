namespace Quarnby.Engine;

/// <summary>Keeps the element's width and height in proportion.</summary>
public sealed class AspectFitter : Component
{
    /// <summary>Width for a height of 1.</summary>
    public float Aspect
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    } = 1;
    public AspectFit Fit
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    protected internal override void Activated() => Changed();

    internal void Arrange(Rectangle rect, int axis)
    {
        if (Aspect <= 0)
            return;
        var share = axis == 0 ? Aspect : 1 / Aspect;
        if (Fit is AspectFit.InsideParent or AspectFit.AroundParent)
        {
            if (rect.Parent is not { } parent)
                return;
            var (own, other) = (parent.Size[axis], parent.Size[1 - axis] * share);
            rect.Give(axis, null, Fit == AspectFit.InsideParent ? Math.Min(own, other) : Math.Max(own, other));
        }
        else if (axis == (Fit == AspectFit.HeightFollowsWidth ? 1 : 0))
            rect.Give(axis, null, rect.Size[1 - axis] * share);
    }

    private void Changed() => Node?.Get<Rectangle>()?.Reshaped();
}
