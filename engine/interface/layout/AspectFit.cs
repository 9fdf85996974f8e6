namespace Quarnby.Engine;

public enum AspectFit : byte
{
    HeightFollowsWidth,
    WidthFollowsHeight,

    /// <summary>As large as fits into the parent.</summary>
    InsideParent,

    /// <summary>Just large enough to cover the parent.</summary>
    AroundParent,
}
