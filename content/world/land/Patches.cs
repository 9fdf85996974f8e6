namespace Quarnby.Content;

/// <summary>Soft random patches over the land, the same at every start: 0 to 1.</summary>
internal static class Patches
{
    public static float At(float x, float z, float size, int seed)
    {
        var (u, v) = (x / size, z / size);
        var (column, row) = ((int)MathF.Floor(u), (int)MathF.Floor(v));
        var (east, north) = (Soft(u - column), Soft(v - row));
        var south = Mix(Dice(column, row, seed), Dice(column + 1, row, seed), east);
        return Mix(south, Mix(Dice(column, row + 1, seed), Dice(column + 1, row + 1, seed), east), north);
    }

    /// <summary>How thick the grass stands on the steppe; between the meadows the ground is bare and sandy.</summary>
    public static float Meadow(float x, float z) =>
        Maths.SmoothStep(0.38f, 0.6f, (0.7f * At(x, z, 16, 54)) + (0.3f * At(x, z, 5, 57)) + (0.3f * Footpaths.Garden(x, z)));

    /// <summary>A random number for a cell, without its neighbours.</summary>
    public static float Dice(int x, int y, int seed)
    {
        var h = unchecked(((uint)x * 374761393u) + ((uint)y * 668265263u) + ((uint)seed * 2246822519u));
        h = unchecked((h ^ (h >> 13)) * 1274126177u);
        h = unchecked((h ^ (h >> 16)) * 2246822519u);
        return ((h ^ (h >> 15)) & 0xFFFF) / 65536f;
    }

    private static float Soft(float t) => t * t * (3 - (2 * t));

    private static float Mix(float a, float b, float share) => a + ((b - a) * share);
}
