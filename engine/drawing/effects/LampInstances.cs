namespace Quarnby.Engine;

/// <summary>Many lamps without a node for each, such as those of all streets.</summary>
public class LampInstances : Component, IDrawSource
{
    private static readonly List<LampInstances> Active = [];

    public LampLight[] Lamps { get; set; } = [];

    /// <summary>0 off to 1 on; none follows <see cref="Daylight.Lamps"/>.</summary>
    public float? Strength { get; set; }

    internal float Brightness => Strength ?? Daylight.Lamps;
    internal static List<LampInstances> All => Active;

    protected internal override void Activated()
    {
        Active.Add(this);
        DrawSources.Add(this);
    }

    protected internal override void Deactivated()
    {
        Active.Remove(this);
        DrawSources.Remove(this);
    }

    void IDrawSource.AddTo(DrawList list, View view)
    {
        if (view.IsShadow || Brightness < 0.02f) return;
        foreach (ref readonly var lamp in Lamps.AsSpan()) LampSource.AddHalo(list, view, lamp, Brightness);
    }

    internal static void Reset() => Active.Clear();
}
