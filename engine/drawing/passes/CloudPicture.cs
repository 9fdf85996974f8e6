namespace Quarnby.Engine;

/// <summary>
/// The clouds around the horizon, as a picture from 0 to 50 degrees of height. It holds their shape, not their light: red and
/// green are the bulge of the surface, blue the height within the cloud, alpha the cover. One picture serves every hour.
/// </summary>
internal static class CloudPicture
{
    private const int Width = 4096,
        Height = 640;
    private const float PixelsPerDegree = Width / 360f;

    private readonly record struct Ball(Vector2 Centre, float Radius);

    private sealed record Cloud(List<Ball> Balls, float Base, float Height);

    private static Task<uint[]>? s_pixels;

    /// <summary>Begins to paint beside whatever else starts, for it takes a moment.</summary>
    public static void Prepare() => s_pixels ??= Task.Run(Paint);

    public static GpuTexture Make()
    {
        Prepare();
        var texture = new GpuTexture(TextureKind.Color, Width, Height, repeats: true);
        texture.Write<uint>(s_pixels!.Result);
        s_pixels = null;
        return texture;
    }

    private static uint[] Paint()
    {
        const int count = 19;
        var pixels = new uint[Width * Height];
        var random = new Random(11);
        var clouds = new List<Cloud>();
        for (var i = 0; i < count; i++)
            clouds.Add(MakeCloud(random, (i + (0.6f * random.NextSingle())) * 360 / count));
        // Far ones first: they stand lower.
        clouds.Sort(static (a, b) => a.Base.CompareTo(b.Base));
        foreach (var cloud in clouds)
            Paint(pixels, cloud);
        return pixels;
    }

    /// <summary>A row of large balls on a flat base, highest in the middle, with small ones around their upper edge. Degrees.</summary>
    private static Cloud MakeCloud(Random random, float heading)
    {
        var low = 5 + (random.NextSingle() * random.NextSingle() * 20);
        var height = (2.8f + (4.2f * random.NextSingle())) * (0.7f + (low / 32));
        var halfWidth = height * (1.15f + (0.8f * random.NextSingle()));
        var balls = new List<Ball>();
        var count = 6 + random.Next(4);
        for (var i = 0; i < count; i++)
        {
            var along = (((i + 0.5f) / count * 2) - 1) + (0.12f * (random.NextSingle() - 0.5f));
            var top = height * MathF.Pow(Math.Max(0.05f, 1 - (along * along)), 0.75f) * (0.65f + (0.45f * random.NextSingle()));
            var radius = Math.Max(height * 0.22f, top * 0.6f);
            var ball = new Ball(new(heading + (along * halfWidth), low + top - radius), radius);
            balls.Add(ball);
            for (var angle = -1.3f + (0.6f * random.NextSingle()); angle <= 1.2f; angle += 0.4f + (0.7f * random.NextSingle()))
                balls.Add(
                    new(
                        ball.Centre + (new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * (radius * (0.6f + (0.25f * random.NextSingle())))),
                        radius * (0.22f + (0.34f * random.NextSingle()))
                    )
                );
        }
        return new(balls, low, height);
    }

    private static void Paint(uint[] pixels, Cloud cloud)
    {
        var from = cloud.Balls.Min(static b => b.Centre.X - b.Radius);
        var to = cloud.Balls.Max(static b => b.Centre.X + b.Radius);
        var top = cloud.Balls.Max(static b => b.Centre.Y + b.Radius);
        Parallel.For(
            (int)((cloud.Base - 1) * PixelsPerDegree),
            Math.Min(Height, (int)((top + 1) * PixelsPerDegree)),
            row =>
            {
                for (var column = (int)(from * PixelsPerDegree); column < to * PixelsPerDegree; column++)
                    PaintPixel(
                        ref pixels[(row * Width) + (((column % Width) + Width) % Width)],
                        cloud,
                        new Vector2(column, row) / PixelsPerDegree
                    );
            }
        );
    }

    private static void PaintPixel(ref uint pixel, Cloud cloud, Vector2 at)
    {
        // The balls melt into one surface: folds show between them, but no seams.
        float weights = 0,
            thick = 0;
        var bulge = Vector2.Zero;
        foreach (var (centre, radius) in cloud.Balls)
        {
            var off = (at - centre) / radius;
            var inside = 1 - off.LengthSquared();
            if (inside <= 0)
                continue;
            inside = MathF.Sqrt(inside);
            // Small balls sit on the large ones, toward the viewer.
            var weight = MathF.Exp(9 * ((inside * radius / cloud.Height) + (0.35f * (1 - (radius / cloud.Height))))) * inside;
            weights += weight;
            bulge += off * weight;
            thick = Math.Max(thick, inside * Math.Min(1, radius * 0.9f));
        }
        var cover = Maths.SmoothStep(0.12f, 0.42f, thick) * Maths.SmoothStep(cloud.Base - 0.1f, cloud.Base + 0.45f, at.Y);
        if (cover <= 0)
            return;
        bulge /= weights;
        var front = new Color(
            (bulge.X * 0.5f) + 0.5f,
            (bulge.Y * 0.5f) + 0.5f,
            Maths.InverseLerp(cloud.Base - 0.5f, cloud.Base + (cloud.Height * 0.8f), at.Y)
        );
        var behind = new Color((pixel & 255) / 255f, ((pixel >> 8) & 255) / 255f, ((pixel >> 16) & 255) / 255f, (pixel >> 24) / 255f);
        var mixed = behind.A > 0 ? Color.Lerp(behind, front, cover) : front;
        pixel = mixed.WithAlpha(behind.A + ((1 - behind.A) * cover)).Packed;
    }
}
