namespace Quarnby.Engine;

/// <summary>Up to 32 named groups of nodes, and which of them touch each other.</summary>
public static class Layers
{
    public const int Default = 0,
        TransparentFX = 1,
        IgnoreRaycast = 2,
        Water = 4,
        UI = 5;

    private static readonly string?[] Names = new string?[32];
    private static readonly int[] Touches = new int[32];

    static Layers() => Reset();

    /// <summary>The number of the layer; a new name takes the next free one.</summary>
    public static int Named(string name)
    {
        var known = Array.IndexOf(Names, name);
        if (known >= 0)
            return known;
        var free = Array.FindIndex(Names, 6, static n => n is null);
        if (free < 0)
            throw new InvalidOperationException($"There is no room for the layer \"{name}\".");
        Names[free] = name;
        return free;
    }

    public static string NameOf(int layer) => Names[layer] ?? "";

    public static int Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
            mask |= 1 << Named(name);
        return mask;
    }

    public static bool Touch(int a, int b) => (Touches[a] & (1 << b)) != 0;

    public static void SetTouch(int a, int b, bool touch)
    {
        Touches[a] = touch ? Touches[a] | (1 << b) : Touches[a] & ~(1 << b);
        Touches[b] = touch ? Touches[b] | (1 << a) : Touches[b] & ~(1 << a);
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Array.Clear(Names);
        Array.Fill(Touches, -1);
        Names[Default] = "Default";
        Names[TransparentFX] = "TransparentFX";
        Names[IgnoreRaycast] = "Ignore Raycast";
        Names[Water] = "Water";
        Names[UI] = "UI";
    }
}
