namespace Quarnby.Content;

/// <summary>Flat shapes and letters on a card or a felt: points are (x, z), and are read looking toward +z.</summary>
internal static class Prints
{
    public static readonly Finish RedInk = Finish.Of("#C8141E", 0).Flat,
        BlackInk = Finish.Of("#15151A", 0).Flat;

    /// <summary>Black and red by turns.</summary>
    public static ReadOnlySpan<int> AlternatingSuits => [3, 2, 0, 1];

    public static Finish InkOf(int suit) => suit is 1 or 2 ? RedInk : BlackInk;

    /// <summary>An outline without dents, either way round.</summary>
    public static void Print(this ModelKit kit, Finish ink, float y, params ReadOnlySpan<Vector2> outline)
    {
        var corners = Array.ConvertAll(outline.ToArray(), point => new Vector3(point.X, y, point.Y));
        if (Vector3.Cross(corners[1] - corners[0], corners[2] - corners[1]).Y < 0)
            Array.Reverse(corners);
        kit.Panel(ink, 0, corners);
    }

    public static void Patch(this ModelKit kit, Finish ink, float x, float z, float width, float depth, float y)
    {
        var (w, d) = (width / 2, depth / 2);
        kit.Print(ink, y, new(x - w, z - d), new(x - w, z + d), new(x + w, z + d), new(x + w, z - d));
    }

    public static void Diamond(this ModelKit kit, Finish ink, float x, float z, float width, float depth, float y) =>
        kit.Print(ink, y, new(x - (width / 2), z), new(x, z + (depth / 2)), new(x + (width / 2), z), new(x, z - (depth / 2)));

    public static void Disc(this ModelKit kit, Finish ink, float x, float z, float radius, float y, int corners = 10) =>
        kit.Print(ink, y, [.. Enumerable.Range(0, corners).Select(i => new Vector2(x, z) + (Toward(360f * i / corners) * radius))]);

    public static void Write(this ModelKit kit, string text, Finish ink, float x, float z, float height, float y, float turn = 0)
    {
        using (kit.At(x, y, z, yaw: 180 + turn, pitch: -90))
            kit.Lettering(text, height, ink);
    }

    /// <summary>Clubs, diamonds, hearts or spades, as high as the size.</summary>
    public static void Suit(this ModelKit kit, int suit, float x, float z, float size, float y, float turn = 0)
    {
        using var _ = kit.At(x, 0, z, yaw: turn);
        var ink = InkOf(suit);
        if (suit == 1)
            kit.Diamond(ink, 0, 0, 0.78f * size, size, y);
        else if (suit == 0)
            foreach (
                var (across, up, radius) in (ReadOnlySpan<(float, float, float)>)
                    [(0, 0.27f, 0.23f), (-0.25f, -0.08f, 0.23f), (0.25f, -0.08f, 0.23f), (0, 0, 0.12f)]
            )
                kit.Disc(ink, across * size, up * size, radius * size, y, 12);
        else
            Heart(kit, ink, size, y, lobes: suit == 2 ? 0.22f : -0.1f, tip: suit == 2 ? -0.48f : 0.5f);
        if (suit is 0 or 3)
            kit.Print(ink, y, new(0, 0), new(0.16f * size, -0.5f * size), new(-0.16f * size, -0.5f * size));
    }

    /// <summary>Clockwise from +z.</summary>
    public static Vector2 Toward(float degrees) => new(MathF.Sin(degrees * Maths.ToRadians), MathF.Cos(degrees * Maths.ToRadians));

    private static void Heart(ModelKit kit, Finish ink, float size, float y, float lobes, float tip)
    {
        var flank = lobes + (0.15f * MathF.Sign(tip));
        kit.Disc(ink, -0.22f * size, lobes * size, 0.25f * size, y, 12);
        kit.Disc(ink, 0.22f * size, lobes * size, 0.25f * size, y, 12);
        kit.Print(ink, y, new(-0.41f * size, flank * size), new(0, lobes * size), new(0.41f * size, flank * size), new(0, tip * size));
    }
}
