namespace Quarnby.Engine;

/// <summary>
/// The clouds around the horizon, as a picture from 0 to 50 degrees of height. It holds their shape, not their light: red and
/// green are the bulge of the surface, blue the height within the cloud, alpha the cover. One picture serves every hour.
/// </summary>
internal static class CloudPicture
{
    private const int Width = 4096, Height = 640;
    private const float PixelsPerDegree = Width / 360f;

    private readonly record struct Ball(Vector2 Centre, float Radius);

    public static GpuTexture Make()
    {
        var pixels = new uint[Width * Height];
        var random = new Random(7);
        var clouds = new List<(List<Ball> Balls, float Base, float Top)>();
        for (var i = 0; i < 17; i++) clouds.Add(MakeCloud(random, (i + (0.7f * random.NextSingle())) * 360 / 17));
        // Far ones first: they stand lower.
        clouds.Sort(static (a, b) => a.Base.CompareTo(b.Base));
        foreach (var (balls, low, top) in clouds) Paint(pixels, balls, low, top);
        var texture = new GpuTexture(TextureKind.Color, Width, Height, repeats: true);
        texture.Write<uint>(pixels);
        return texture;
    }

    /// <summary>A flat base, large balls in the middle, small ones around them. Degrees.</summary>
    private static (List<Ball> Balls, float Base, float Top) MakeCloud(Random random, float heading)
    {
        var low = 6 + (random.NextSingle() * random.NextSingle() * 27);
        var size = (3.2f + (5 * random.NextSingle())) * (0.55f + (low / 30));
        var balls = new List<Ball>();
        var top = low;
        for (var i = 0; i < 30; i++)
        {
            var along = ((random.NextSingle() + random.NextSingle()) - 1) * 2.1f;
            var bulk = MathF.Exp(-along * along * 0.9f);
            var radius = size * (i < 9 ? 0.42f + (0.35f * bulk) : 0.16f + (0.2f * random.NextSingle())) * (0.55f + (0.45f * bulk));
            var height = low + (size * bulk * (i < 9 ? 0.25f : 0.9f) * random.NextSingle()) + (radius * 0.25f);
            balls.Add(new(new(heading + (along * size * 0.95f), height), radius));
            top = Math.Max(top, height + radius);
        }
        return (balls, low, top);
    }

    private static void Paint(uint[] pixels, List<Ball> balls, float low, float top)
    {
        var from = balls.Min(static b => b.Centre.X - b.Radius) - 1;
        var to = balls.Max(static b => b.Centre.X + b.Radius) + 1;
        Parallel.For((int)((low - 1) * PixelsPerDegree), Math.Min(Height, (int)((top + 1) * PixelsPerDegree)), row =>
        {
            for (var column = (int)(from * PixelsPerDegree); column < to * PixelsPerDegree; column++)
                PaintPixel(ref pixels[(row * Width) + (((column % Width) + Width) % Width)], balls, new Vector2(column, row) / PixelsPerDegree, low, top);
        });
    }

    private static void PaintPixel(ref uint pixel, List<Ball> balls, Vector2 at, float low, float top)
    {
        // The balls melt into one surface, so that no seam shows between them.
        float weights = 0, thick = 0;
        var bulge = Vector2.Zero;
        foreach (var (centre, radius) in balls)
        {
            var off = (at - centre) / radius;
            var inside = 1 - off.LengthSquared();
            if (inside <= 0) continue;
            var depth = MathF.Sqrt(inside) * radius;
            var weight = MathF.Exp(depth * 3.2f) - 1;
            weights += weight;
            bulge += off * weight;
            thick = Math.Max(thick, MathF.Sqrt(inside));
        }
        if (weights <= 0) return;
        bulge /= weights;
        var cover = Maths.SmoothStep(0.10f, 0.34f, thick) * Maths.SmoothStep(low - 0.15f, low + 0.55f, at.Y);
        if (cover <= 0) return;
        var height = Maths.InverseLerp(low - 1, low + ((top - low) * 0.75f), at.Y);
        var old = pixel;
        var share = Math.Max(cover, 0.001f);
        var behind = new Color((old & 255) / 255f, ((old >> 8) & 255) / 255f, ((old >> 16) & 255) / 255f, (old >> 24) / 255f);
        var front = new Color((bulge.X * 0.5f) + 0.5f, (bulge.Y * 0.5f) + 0.5f, height);
        var mixed = behind.A > 0 ? Color.Lerp(behind, front, share) : front;
        pixel = mixed.WithAlpha(behind.A + ((1 - behind.A) * cover)).Packed;
    }
}
