using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

/// <summary>The ground in the physics world. A height grid is far smaller and quicker than the same ground as a mesh.</summary>
internal sealed partial class Terrain : IDynamicTreeProxy, IRayCastable, ISweepTestable, IDistanceTestable, IOwned
{
    private static readonly List<Terrain> All = [];

    private readonly TerrainCollider _collider;
    private readonly JBoundingBox _box;
    private readonly ulong _firstId,
        _endId;

    public HeightGrid Grid { get; }
    public Collider Owner => _collider;

    int IDynamicTreeProxy.NodePtr { get; set; }
    int Jitter2.DataStructures.IPartitionedSetIndex.SetIndex { get; set; } = -1;
    public JVector Velocity => JVector.Zero;
    public JBoundingBox WorldBoundingBox => _box;

    /// <summary>How far the ray in hand reaches, in its own lengths: spares the walk to the grid's far end.</summary>
    public static float RayReach { get; set; } = float.PositiveInfinity;

    public Terrain(TerrainCollider collider, HeightGrid grid)
    {
        (_collider, Grid) = (collider, grid);
        var bounds = collider.LocalBounds;
        // What has sunk in still has to be found and lifted.
        _box = new(bounds.Min - (100 * Vector3.UnitY), bounds.Max);
        (_firstId, _endId) = World.RequestId((grid.Columns * grid.Rows * 2) + 2);
        Physics.World.DynamicTree.AddProxy(this, active: false);
        All.Add(this);
    }

    public void Remove()
    {
        Physics.World.DynamicTree.RemoveProxy(this);
        All.Remove(this);
    }

    public static Collider? OwnerOf(ulong id)
    {
        foreach (var terrain in All)
            if (id >= terrain._firstId && id < terrain._endId)
                return terrain._collider;
        return null;
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => All.Clear();

    /// <summary>Half a cell. Its corners run clockwise from above.</summary>
    private readonly struct Triangle(Vector3 a, Vector3 b, Vector3 c) : ISupportMappable
    {
        public readonly Vector3 A = a,
            B = b,
            C = c;
        public Vector3 Normal => Vector3.Normalize(Vector3.Cross(B - A, C - A));
        public float Top => MathF.Max(A.Y, MathF.Max(B.Y, C.Y));

        public void SupportMap(in JVector direction, out JVector result)
        {
            Vector3 d = direction;
            float a = Vector3.Dot(d, A),
                b = Vector3.Dot(d, B),
                c = Vector3.Dot(d, C);
            result =
                a >= b && a >= c ? A
                : b >= c ? B
                : C;
        }

        public void GetCenter(out JVector point) => point = (A + B + C) / 3;
    }

    private Triangle TriangleOf(int column, int row, int half) =>
        half == 0
            ? new(Grid.PointOf(column, row), Grid.PointOf(column + 1, row + 1), Grid.PointOf(column + 1, row))
            : new(Grid.PointOf(column, row), Grid.PointOf(column, row + 1), Grid.PointOf(column + 1, row + 1));

    private ulong IdOf(int column, int row, int half) => _firstId + 1 + (ulong)((((row * Grid.Columns) + column) * 2) + half);

    private (int FromColumn, int ToColumn, int FromRow, int ToRow) CellsUnder(Vector3 min, Vector3 max) =>
        (
            Math.Max(0, (int)MathF.Floor((min.X - Grid.Corner.X) / Grid.Cell)),
            Math.Min(Grid.Columns - 2, (int)MathF.Floor((max.X - Grid.Corner.X) / Grid.Cell)),
            Math.Max(0, (int)MathF.Floor((min.Z - Grid.Corner.Y) / Grid.Cell)),
            Math.Min(Grid.Rows - 2, (int)MathF.Floor((max.Z - Grid.Corner.Y) / Grid.Cell))
        );

    /// <summary>Finds the contacts of a shape that is near the ground.</summary>
    public void Carry(RigidBodyShape shape)
    {
        var body = shape.RigidBody;
        if (body.MotionType != Jitter2.Dynamics.MotionType.Dynamic)
            return;
        shape.GetCenter(out var local);
        var centre = (Vector3)body.Position + Vector3.Transform(local, (Quaternion)body.Orientation);
        if (Grid.Contains(centre.X, centre.Z) && Grid.HeightAt(centre.X, centre.Z) > centre.Y)
        {
            Lift(shape, centre);
            return;
        }
        var box = shape.WorldBoundingBox;
        var cells = CellsUnder(box.Min, box.Max);
        for (var row = cells.FromRow; row <= cells.ToRow; row++)
        for (var column = cells.FromColumn; column <= cells.ToColumn; column++)
        for (var half = 0; half < 2; half++)
        {
            var triangle = TriangleOf(column, row, half);
            if (triangle.Top >= box.Min.Y)
                Meet(shape, triangle, IdOf(column, row, half));
        }
    }

    /// <summary>More than half sunk in: every triangle would push another way, so one contact lifts it straight up.</summary>
    private void Lift(RigidBodyShape shape, Vector3 centre)
    {
        Quaternion turn = shape.RigidBody.Orientation;
        shape.SupportMap(Vector3.Transform(-Vector3.UnitY, Quaternion.Conjugate(turn)), out var lowest);
        var sole = centre with { Y = shape.RigidBody.Position.Y + Vector3.Transform(lowest, turn).Y };
        var surface = centre with { Y = Grid.HeightAt(centre.X, centre.Z) };
        Physics.World.RegisterContact(shape.ShapeId, _firstId, shape.RigidBody, Physics.World.NullBody, sole, surface, -JVector.UnitY);
    }

    private static void Meet(RigidBodyShape shape, in Triangle triangle, ulong id)
    {
        var body = shape.RigidBody;
        if (
            !NarrowPhase.Collision(
                shape,
                triangle,
                body.Orientation,
                JQuaternion.Identity,
                body.Position,
                JVector.Zero,
                out var onShape,
                out var onGround,
                out var normal,
                out var depth
            )
            || depth < 0
        )
            return;
        var down = -triangle.Normal;
        if (Vector3.Dot(normal, down) < 0.999f)
        {
            // The seams between triangles aren't edges that anything may catch on.
            depth = Vector3.Dot((Vector3)onShape - triangle.A, down);
            if (depth < 0)
                return;
            (normal, onGround) = (down, (Vector3)onShape - (down * depth));
        }
        var manifold = new CollisionManifold();
        manifold.BuildManifold(
            shape,
            triangle,
            body.Orientation,
            JQuaternion.Identity,
            body.Position,
            JVector.Zero,
            onShape,
            onGround,
            normal
        );
        if (manifold.Count > 0)
            Physics.World.RegisterContact(shape.ShapeId, id, body, Physics.World.NullBody, normal, ref manifold);
        else
            Physics.World.RegisterContact(shape.ShapeId, id, body, Physics.World.NullBody, onShape, onGround, normal);
    }
}
