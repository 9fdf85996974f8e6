/*
 * Moves packs along a line of points, with each pack's place kept as a distance in metres.
 * ReadPath makes the points and the length from a lane node's children, and PointAt turns a
 * distance back into a position. Append adds a pack at the tail, and Advance moves the packs from
 * the front backwards, so Items stays sorted by falling distance. Spacing, height and turning are
 * read from the belt that owns the lane.
 */
namespace Quarnby;

public sealed partial class MiniFactoryConveyor
{
    /// <param name="s">Metres from the start of its lane.</param>
    private record struct BeltItem(CargoPack pack, ResourceType type, float s);

    /// <summary>A line of points, and the packs that ride along it: the foremost first.</summary>
    private sealed class BeltLane(MiniFactoryConveyor belt)
    {
        public readonly List<BeltItem> Items = [];

        private Vector3[] _points = [];

        public float Length { get; private set; }
        public bool IsConfigured => _points.Length >= 2;
        /// <summary>
        /// The last pack is nearest to the start, so it alone decides whether another fits behind
        /// it.
        /// </summary>
        public bool IsStartFree => Items.Count == 0 || Items[^1].s >= belt.packSpacing;

        public void ReadPath(Node? lane)
        {
            _points = lane is null ? [] : [.. Enumerable.Range(0, lane.Children.Count).Select(i => lane.Children[i].Position)];
            // Pairs each point with the next and adds up the distances; with fewer than two points
            // the sum is 0.
            Length = _points.Zip(_points.Skip(1), Vector3.Distance).Sum();
        }

        /// <summary>
        /// Distances outside the lane are clamped: below 0 gives the first point, past the end the
        /// last. Without points it is the belt's own position.
        /// </summary>
        public Vector3 PointAt(float distance)
        {
            for (var i = 1; i < _points.Length; i++)
            {
                var stretch = Vector3.Distance(_points[i - 1], _points[i]);
                // With stretches of 3 m and 2 m, a distance of 4 passes the first with 1 m left,
                // which is halfway along the second. Two points in the same place make a stretch
                // of 0, which never reaches the division.
                if (distance < stretch)
                    return distance <= 0 ? _points[i - 1] : Vector3.Lerp(_points[i - 1], _points[i], distance / stretch);
                distance -= stretch;
            }
            return _points.Length > 0 ? _points[^1] : belt.Node.Position;
        }

        /// <summary>Of the foremost so many.</summary>
        public int CountOnBelt(ResourceType type, int among = int.MaxValue)
        {
            var count = 0;
            for (var i = 0; i < Math.Min(among, Items.Count); i++)
                count += Items[i].type == type ? 1 : 0;
            return count;
        }

        /// <summary>
        /// The caller must choose a distance behind the last pack, since nothing sorts the list
        /// afterwards.
        /// </summary>
        public void Append(CargoPack pack, float s = 0)
        {
            pack.AttachToCargoSlot(belt.Node);
            Items.Add(new(pack, pack.CargoType, s));
            ApplyPose(Items[^1]);
        }

        /// <summary>True if any pack moved.</summary>
        public bool Advance(float step)
        {
            var moved = false;
            // From the front, so each pack is measured against where the one ahead has already
            // moved in this step.
            for (var i = 0; i < Items.Count; i++)
            {
                // The foremost may go to the end, the others only up to the spacing behind their
                // leader: with 0.9 m and a leader at 5, the next stops at 4.1. A pack already
                // beyond its limit stays put and is not pulled back.
                var limit = i == 0 ? Length : Items[i - 1].s - belt.packSpacing;
                if (Items[i].s >= limit)
                    continue;
                Items[i] = Items[i] with { s = MathF.Min(limit, Items[i].s + step) };
                ApplyPose(Items[i]);
                moved = true;
            }
            return moved;
        }

        public void Discard(int index)
        {
            // A pack destroyed elsewhere has no live node left, but its entry still has to go.
            Items[index].pack.Live?.Node.Destroy();
            Items.RemoveAt(index);
        }

        public void Clear()
        {
            while (Items.Count > 0)
                Discard(Items.Count - 1);
        }

        /// <summary>It looks a little back and ahead, and so turns softly round corners.</summary>
        private void ApplyPose(BeltItem item)
        {
            if (item.pack.Live?.Node is not { } node)
                return;
            node.Position = PointAt(item.s) + new Vector3(0, belt.packHeightOffset, 0);
            // Kept above 0, or both look points would coincide and give no direction.
            var reach = MathF.Max(0.05f, belt.cornerSmoothing);
            var heading = PointAt(item.s + reach) - PointAt(item.s - reach);
            var extra = belt.packEulerOnBelt;
            // Without a usable direction the pack keeps the rotation it had.
            if (heading.LengthSquared() > 0.0001f)
                node.Rotation = Maths.Then(Maths.FromAngles(extra.X, extra.Y, extra.Z), Maths.LookRotation(heading));
        }
    }
}
