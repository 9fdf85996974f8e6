namespace Quarnby;

/// <summary>A board of the refinery.</summary>
public abstract class RefinerySign() : StatusSign(visibleFrom: 35)
{
    /// <summary>The refinery whose changes it follows.</summary>
    protected virtual RefineryController? Source => null;

    protected override void Started()
    {
        base.Started();
        Listen(Source?.OnStateChanged, MarkDirty);
    }
}
