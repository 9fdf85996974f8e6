namespace Quarnby.Engine;

/// <summary>The same thing in several levels of detail, the finest first. Level i + 1 takes over at <c>SwitchAt[i]</c> metres.</summary>
public sealed class Model(string name, Mesh[] levels, float[]? switchAt = null)
{
    private static readonly float[] UsualSwitch = [20, 55, 115];

    public string Name { get; } = name;
    public Mesh[] Levels { get; } = levels;
    public float[] SwitchAt { get; } = switchAt ?? UsualSwitch;

    /// <summary>Farther away the model isn't drawn at all; 0 = always.</summary>
    public float VanishAt { get; init; }

    public Bounds Bounds => Levels[0].Bounds;

    public static Model Of(Mesh mesh) => new(mesh.Name, [mesh]);
}
