/*
 * Makes floorings whose Lay callback covers the room it is handed: a herringbone of single planks,
 * and a room split between two other floorings.
 */
namespace Quarnby.Content;

internal static class FlatFloors
{
    public static Flooring Herringbone(Finish wood, float width = 0.14f, int widthsLong = 5) =>
        new(
            (kit, room) =>
            {
                // The pattern repeats every two plank lengths. The loops start one plank length
                // outside the room, so planks that begin beyond the west or south wall still cover
                // the cells beside it.
                var (length, period) = (width * widthsLong, 2 * widthsLong);
                for (var i = -widthsLong; room.West + (i * width) < room.East; i++)
                for (var k = -widthsLong; room.South + (k * width) < room.North; k++)
                {
                    // The remainder is taken twice because % keeps the sign: -3 becomes 7 for a
                    // period of 10. With five widths, a plank from step 0 along x covers steps 0
                    // to 4 and one from step 9 along z covers 9 down to 5, so each cell is covered
                    // once.
                    var (x, z, step) = (room.West + (i * width), room.South + (k * width), (((i - k) % period) + period) % period);
                    var (along, across) = (length + Flooring.Overlap, width + Flooring.Overlap);
                    // Gives 0, 0.03, 0.06 or 0.09 from the cell alone, so a floor looks the same
                    // each time it is laid.
                    var shade = Math.Abs((i * 3) + (k * 7)) % 4 * 0.03f;
                    if (step == 0)
                        Flooring.Patch(kit, room, x, z, along, across, wood.Darker(0.95f + shade));
                    else if (step == period - 1)
                        Flooring.Patch(kit, room, x, z, across, along, wood.Darker(0.84f + shade));
                }
            },
            SoundsWooden: true
        );

    /// <summary>One floor west of a line, another east of it.</summary>
    public static Flooring Divided(Flooring west, float x, Flooring east) =>
        new(
            (kit, room) =>
            {
                // The line uses the plan's coordinates, not a distance from the room's wall, and
                // should lie between the room's west and east.
                west.Lay(kit, room with { East = x });
                east.Lay(kit, room with { West = x });
            },
            west.SoundsWooden
        );
}
