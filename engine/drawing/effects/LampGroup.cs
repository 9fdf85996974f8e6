namespace Quarnby.Engine;

/// <summary>Lamps that shine alike: each lights the ground below it and shows a halo.</summary>
public abstract class LampGroup : Component, IDrawSource
{
    private const float FaintestSeen = 0.02f;

    private static readonly List<LampGroup> Active = [];

    /// <summary>0 off to 1 on; none follows <see cref="Daylight.Lamps"/>.</summary>
    public float? Strength { get; set; }

    internal float Brightness => Strength ?? Daylight.Lamps;
    internal bool IsLit => Brightness >= FaintestSeen;
    internal static List<LampGroup> All => Active;

    /// <summary>The lamps with their places in the world.</summary>
    internal abstract ReadOnlySpan<LampLight> Placed();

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
        if (view.IsShadow || !IsLit)
            return;
        foreach (ref readonly var lamp in Placed())
            AddHalo(list, view, lamp, Brightness);
    }

    private static void AddHalo(DrawList list, View view, in LampLight lamp, float brightness)
    {
        if (lamp.Halo <= 0 || !view.Sees(lamp.Position, lamp.Halo))
            return;
        // A halo of a headlight shows only to those it shines at.
        if (lamp.Beam != Vector2.Zero)
        {
            var toEye = view.Eye - lamp.Position;
            brightness *= Maths.SmoothStep(0, 0.8f, Vector2.Dot(Vector2.Normalize(new(toEye.X, toEye.Z)), Vector2.Normalize(lamp.Beam)));
        }
        var distance = view.DistanceTo(lamp.Position);
        // Far lamps glitter in the dark; while the sky is bright, so many together would look like a fire.
        var glitter = Maths.Lerp(0.0022f, 0.008f, SkyLook.NightShare(Daylight.Hour));
        var size = lamp.Halo * (1 + (distance * glitter));
        list.Add(DiscMesh.Disc, Material.Halo, Instance.Disc(lamp.Position, size, lamp.Color, brightness), distance);
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => Active.Clear();
}
