namespace Quarnby.Engine;

public enum PassPoint
{
    BeforeShadows = 50,

    /// <summary>After what <see cref="Camera.DrawOwnSolidsFirst"/> draws, and only then; before the batches.</summary>
    AfterOwnSolids = 200,

    /// <summary>Before grass and sky.</summary>
    AfterSolids = 300,
}
