namespace Quarnby.Content;

/// <summary>What a room's floor is laid with.</summary>
/// <param name="Lay">Covers the room at height 0.</param>
internal sealed record Flooring(Action<ModelKit, Room> Lay, bool SoundsWooden)
{
    /// <summary>On the node of a collider on which steps sound like wood.</summary>
    public const string WoodenTag = "WoodenFloor";

    /// <summary>Boards have no corners in common, so the ground outside would sparkle through exact joints.</summary>
    public const float Overlap = 0.002f;

    /// <summary>From south to north, each a little lighter or darker than the next.</summary>
    public static Flooring Boards(Finish wood, float width = 0.2f, float length = 1.8f) =>
        new(
            (kit, room) =>
            {
                for (var row = 0; room.West + (row * width) < room.East; row++)
                {
                    var (x, first) = (room.West + (row * width), room.South - (row * 3 % 5 * length / 5));
                    for (var n = 0; first + (n * length) < room.North; n++)
                        Patch(
                            kit,
                            room,
                            x,
                            first + (n * length),
                            width + Overlap,
                            length + Overlap,
                            wood.Darker(0.88f + (((row * 5) + (n * 3)) % 7 * 0.025f))
                        );
                }
            },
            SoundsWooden: true
        );

    public static Flooring Tiles(Finish one, Finish other, float size = 0.5f) =>
        new(
            (kit, room) =>
            {
                for (var i = 0; room.West + (i * size) < room.East; i++)
                for (var k = 0; room.South + (k * size) < room.North; k++)
                    Patch(kit, room, room.West + (i * size), room.South + (k * size), size, size, (i + k) % 2 == 0 ? one : other);
            },
            SoundsWooden: false
        );

    /// <summary>With a pattern of diamonds.</summary>
    public static Flooring Carpet(Finish ground, Finish pattern, float step = 0.5f) =>
        new(
            (kit, room) =>
            {
                Patch(kit, room, room.West, room.South, room.East - room.West, room.North - room.South, ground);
                var (reach, lift) = (step / 5, 0.003f);
                for (var x = room.West + step; x < room.East - reach; x += step)
                for (var z = room.South + step; z < room.North - reach; z += step)
                    kit.Panel(
                        pattern,
                        0,
                        new(x - reach, lift, z),
                        new(x, lift, z + reach),
                        new(x + reach, lift, z),
                        new(x, lift, z - reach)
                    );
            },
            SoundsWooden: true
        );

    /// <summary>A rectangle from its south-west corner, cut to the room.</summary>
    public static void Patch(ModelKit kit, Room room, float x, float z, float width, float depth, Finish finish)
    {
        var (west, east) = (MathF.Max(x, room.West), MathF.Min(x + width, room.East));
        var (south, north) = (MathF.Max(z, room.South), MathF.Min(z + depth, room.North));
        if (east - west > 0.001f && north - south > 0.001f)
            kit.Panel(finish, 0, new(west, 0, south), new(west, 0, north), new(east, 0, north), new(east, 0, south));
    }
}
