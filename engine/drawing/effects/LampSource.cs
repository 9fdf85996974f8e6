namespace Quarnby.Engine;

/// <summary>One lamp at its node's place; a beam follows the node's forward axis.</summary>
public class LampSource : Component, IDrawSource
{
    private static readonly List<LampSource> Active = [];

    public LampLight Light = LampLight.Street;
    public bool IsBeam { get; set; }

    /// <summary>0 off to 1 on; none follows <see cref="Daylight.Lamps"/>.</summary>
    public float? Strength { get; set; }

    internal float Brightness => Strength ?? Daylight.Lamps;
    internal static List<LampSource> All => Active;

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

    internal LampLight Placed()
    {
        var forward = Node.Forward;
        return Light with { Position = Node.Position, Beam = IsBeam ? new Vector2(forward.X, forward.Z) : Vector2.Zero };
    }

    void IDrawSource.AddTo(DrawList list, View view) => AddHalo(list, view, Placed(), Brightness);

    internal static void AddHalo(DrawList list, View view, in LampLight lamp, float brightness)
    {
        if (view.IsShadow || brightness < 0.02f || lamp.Halo <= 0 || !view.Sees(lamp.Position, lamp.Halo)) return;
        // A halo of a headlight shows only to those it shines at.
        if (lamp.Beam != Vector2.Zero)
        {
            var toEye = view.Eye - lamp.Position;
            brightness *= Maths.SmoothStep(0, 0.8f, Vector2.Dot(Vector2.Normalize(new(toEye.X, toEye.Z)), Vector2.Normalize(lamp.Beam)));
        }
        var distance = view.DistanceTo(lamp.Position);
        var size = lamp.Halo * (1 + (distance * 0.008f));
        list.Add(DiscMesh.Disc, Material.Halo, Instance.Disc(lamp.Position, size, LampColor(lamp.Light), brightness), distance);
    }

    private static Color LampColor(Vector3 light)
    {
        var most = Math.Max(0.01f, Math.Max(light.X, Math.Max(light.Y, light.Z)));
        return new(MathF.Sqrt(light.X / most), MathF.Sqrt(light.Y / most), MathF.Sqrt(light.Z / most));
    }

    internal static void Reset() => Active.Clear();
}
