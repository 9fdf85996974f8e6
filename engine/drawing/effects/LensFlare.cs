namespace Quarnby.Engine;

/// <summary>The glare of something bright at the node's place. It lights nothing.</summary>
public sealed class LensFlare : Component, IDrawSource
{
    public float Intensity { get; set; }

    /// <summary>Its radius in metres.</summary>
    public float Scale { get; set; } = 0.5f;
    public Color Tint { get; set; } = Color.White;

    /// <summary>How much a lamp dazzles: less from afar, and not at all from more than 100° beside its beam.</summary>
    public static float SeenFrom(Camera? camera, Vector3 lamp, Vector3 beam)
    {
        if (camera is null)
            return 0;
        var toEye = camera.Node.Position - lamp;
        var distance = toEye.Length();
        if (distance < 1e-5f)
            return 0;
        var angle = MathF.Acos(Math.Clamp(Vector3.Dot(beam, toEye) / distance, -1, 1)) * Maths.ToDegrees;
        return angle < 1e-3f ? 1 : MathF.Max(0, 8 / distance * (1 - (angle / 100)) / 3);
    }

    protected internal override void Activated() => DrawSources.Add(this);

    protected internal override void Deactivated() => DrawSources.Remove(this);

    void IDrawSource.AddTo(DrawList list, View view)
    {
        if (view.IsShadow || Intensity * Scale < 0.01f || !view.Sees(Node.Position, Scale))
            return;
        var disc = Instance.Disc(Node.Position, Scale, Tint, MathF.Min(Intensity, 1) * Tint.A);
        list.Add(DiscMesh.Disc, Material.Halo, disc, view.DistanceTo(Node.Position));
    }
}
