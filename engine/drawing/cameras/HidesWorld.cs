namespace Quarnby.Engine;

/// <summary>On an opaque element that fills the screen: while it shows, the world behind it goes on, but isn't drawn.</summary>
public sealed class HidesWorld : Component
{
    private static readonly List<HidesWorld> Showing = [];

    /// <summary>One that fades in or out still lets the world through.</summary>
    public static bool IsHidden => Showing.Exists(static one => one.Get<AlphaGroup>() is not { Alpha: < 1 });

    protected internal override void Activated() => Showing.Add(this);

    protected internal override void Deactivated() => Showing.Remove(this);

    internal static void Reset() => Showing.Clear();
}
