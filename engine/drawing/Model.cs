namespace Quarnby.Engine;

/// <summary>The same thing in several levels of detail, the finest first. Level i + 1 takes over at <c>SwitchAt[i]</c> metres.</summary>
public sealed class Model(string name, Func<Mesh[]> make, float[]? switchAt = null)
{
    private static readonly float[] UsualSwitch = [20, 55, 115];
    private readonly Lazy<Mesh[]> _levels = new(make);

    public Model(string name, Mesh[] levels, float[]? switchAt = null)
        : this(name, () => levels, switchAt) { }

    public string Name { get; } = name;
    public float[] SwitchAt { get; } = switchAt ?? UsualSwitch;

    /// <summary>Made when first asked for, which takes a while: a game that draws nothing never asks.</summary>
    public Mesh[] Levels => _levels.Value;

    /// <summary>Farther away the model isn't drawn at all; 0 = always.</summary>
    public float VanishAt { get; init; }

    /// <summary>It lies flat on the land. Drawn before it, it spares the ground below the work of being shaded.</summary>
    public bool CoversGround { get; init; }

    public Bounds Bounds => Levels[0].Bounds;

    /// <summary>Edge of a square as large as the model's largest side: a pole is small, however high it is.</summary>
    public float Size
    {
        get
        {
            var (x, y, z) = (Bounds.Size.X, Bounds.Size.Y, Bounds.Size.Z);
            return MathF.Sqrt(MathF.Max(x * y, MathF.Max(y * z, x * z)));
        }
    }

    public static Model Of(Mesh mesh, float vanishAt = 0) => new(mesh.Name, [mesh]) { VanishAt = vanishAt };
}
