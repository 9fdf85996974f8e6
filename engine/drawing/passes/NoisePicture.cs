namespace Quarnby.Engine;

/// <summary>A picture of chance that repeats without a seam: soft noise in red and green, pebbles in blue, grain in alpha.</summary>
internal static class NoisePicture
{
    private const int Size = 256;

    public static GpuTexture Make()
    {
        var pixels = new uint[Size * Size];
        Parallel.For(
            0,
            Size,
            y =>
            {
                for (var x = 0; x < Size; x++)
                    pixels[(y * Size) + x] = new Color(Soft(x, y, 1), Soft(x, y, 2), Pebble(x, y), Grain(x, y)).Packed;
            }
        );
        var texture = new GpuTexture(TextureKind.Color, Size, Size, repeats: true, levels: 8);
        texture.Write<uint>(pixels);
        texture.MakeLevels();
        return texture;
    }

    private static float Soft(int x, int y, int seed)
    {
        float sum = 0,
            share = 0.5f;
        for (var cells = 8; cells <= 64; cells *= 2, share /= 2)
            sum += share * Grid((float)x * cells / Size, (float)y * cells / Size, cells, seed);
        return Math.Clamp(((sum / 0.9375f) - 0.5f) * 1.5f + 0.5f, 0, 1);
    }

    private static float Grain(int x, int y) =>
        (Grid(x / 4f, y / 4f, Size / 4, 3) + Grid(x / 2f, y / 2f, Size / 2, 8) + Random(x, y, Size, 9)) / 3;

    private static float Grid(float x, float y, int cells, int seed)
    {
        int left = (int)x,
            low = (int)y;
        var (u, v) = (Maths.SmoothStep(0, 1, x - left), Maths.SmoothStep(0, 1, y - low));
        var below = Maths.Lerp(Random(left, low, cells, seed), Random(left + 1, low, cells, seed), u);
        var above = Maths.Lerp(Random(left, low + 1, cells, seed), Random(left + 1, low + 1, cells, seed), u);
        return Maths.Lerp(below, above, v);
    }

    private static float Pebble(int x, int y)
    {
        const int cells = 26;
        const float share = 0.35f;
        var (px, py) = ((float)x * cells / Size, (float)y * cells / Size);
        var best = 0f;
        for (var j = -1; j <= 1; j++)
        {
            for (var i = -1; i <= 1; i++)
            {
                var (cx, cy) = ((int)px + i, (int)py + j);
                if (Random(cx, cy, cells, 7) > share)
                    continue;
                var size = Random(cx, cy, cells, 6);
                var radius = 0.16f + (0.4f * size * size);
                var away = new Vector2(cx + Random(cx, cy, cells, 4) - px, cy + Random(cx, cy, cells, 5) - py).Length();
                best = Math.Max(best, 1 - (away / radius));
            }
        }
        return best;
    }

    private static float Random(int x, int y, int cells, int seed)
    {
        var h = (uint)((((x + cells) % cells) * 374761393) + (((y + cells) % cells) * 668265263) + (seed * 1274126177));
        h = (h ^ (h >> 13)) * 1274126177;
        return ((h ^ (h >> 16)) & 0xFFFF) / 65535f;
    }
}
