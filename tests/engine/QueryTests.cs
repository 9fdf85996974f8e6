namespace Quarnby.Tests;

public class QueryTests
{
    private static Node Box(Run run, string name, Vector3 position, Vector3? size = null, int layer = 0, bool trigger = false)
    {
        var node = run.Scene.Add(name);
        (node.Position, node.Layer) = (position, layer);
        node.Add<BoxCollider>(b => (b.Size, b.IsTrigger) = (size ?? Vector3.One, trigger));
        return node;
    }

    [Fact]
    public void A_ray_meets_what_its_mask_lets_it_see_nearest_first()
    {
        using var run = new Run();
        var far = Box(run, "far", new(0, 0, 9));
        Box(run, "near", new(0, 0, 5), layer: Layers.Water);
        Box(run, "zone", new(0, 0, 3), trigger: true);
        Box(run, "ghost", new(0, 0, 2), layer: Layers.IgnoreRaycast);
        Box(run, "around the start", Vector3.Zero);
        var hits = new List<RayHit>();

        Physics.RaycastAll(Vector3.Zero, new(0, 0, 7), hits);
        Assert.Equal(["near", "far"], hits.Select(h => h.Node.Name));
        Assert.Equal((4.5f, -1f), (hits[0].Distance, hits[0].Normal.Z));
        Physics.RaycastAll(Vector3.Zero, Vector3.UnitZ, hits, 6, triggers: true);
        Assert.Equal(["zone", "near"], hits.Select(h => h.Node.Name));
        Assert.True(Physics.Raycast(Vector3.Zero, Vector3.UnitZ, out var hit, layers: ~(1 << Layers.Water) & Physics.AllLayers));
        Assert.Equal("far", hit.Node.Name);
        Assert.False(Physics.Raycast(Vector3.Zero, Vector3.UnitZ, 4));

        // Gone in the same frame, moved in the same frame.
        hit.Node.Destroy();
        far = Scenes.FindNamed("near")!;
        far.Position = new(0, 5, 0);
        Assert.False(Physics.Raycast(Vector3.Zero, Vector3.UnitZ));
        Assert.True(Physics.Raycast(Vector3.Zero, Vector3.UnitY, out hit));
        Assert.Same(far, hit.Node);
        far.IsActive = false;
        Assert.False(Physics.Raycast(Vector3.Zero, Vector3.UnitY));
    }

    [Fact]
    public void Shapes_find_what_they_touch()
    {
        using var run = new Run();
        Box(run, "post", new(0, 0, 5), new(0.2f, 4, 0.2f));
        Box(run, "beam", new(3, 0, 0), new(6, 0.2f, 0.2f)).Rotation = Maths.Yaw(45);
        Assert.False(Physics.Raycast(new(0.3f, 0, 0), Vector3.UnitZ, 10));
        Assert.True(Physics.SphereCast(new(0.3f, 0, 0), 0.25f, Vector3.UnitZ, out var hit, 10));
        Assert.Equal(4.7f, hit.Distance, 0.06f);
        Assert.Equal(new(0.1f, 0, 4.9f), hit.Point, (a, b) => Vector3.Distance(a, b) < 0.05f);
        Assert.True(hit.Normal.Z < -0.5f);

        var found = new List<Collider>();
        Physics.OverlapSphere(new(0, 0, 4.5f), 0.39f, found);
        Assert.Empty(found);
        Physics.OverlapSphere(new(0, 0, 4.5f), 0.41f, found);
        Assert.Equal("post", Assert.Single(found).Node.Name);
        // Beside the turned beam, though inside the box around it.
        Physics.OverlapBox(new(4.5f, 0, 1.5f), new(1), Quaternion.Identity, found);
        Assert.Empty(found);
        Physics.OverlapBox(new(4.5f, 0, -1.5f), new(1, 1, 0.1f), Maths.Yaw(45), found);
        Assert.Equal("beam", Assert.Single(found).Node.Name);
    }

    [Fact]
    public void Scale_applies_and_a_mesh_is_one_collider()
    {
        using var run = new Run();
        var big = Box(run, "big", Vector3.Zero);
        big.LocalScale = new(1, 4, 2);
        Assert.True(Physics.Raycast(new(0, 9, 0.9f), -Vector3.UnitY, out var hit));
        Assert.Equal(2, hit.Point.Y, 0.001f);
        Assert.Equal(new Vector3(1, 4, 2), big.Get<BoxCollider>()!.Bounds.Size);

        // Two roofs, one above the other, each of two triangles.
        Vertex[] points =
        [
            .. new Vector3[]
            {
                new(-1, 0, -1),
                new(-1, 0, 1),
                new(1, 0, 1),
                new(1, 0, -1),
                new(-1, 1, -1),
                new(-1, 1, 1),
                new(1, 1, 1),
                new(1, 1, -1),
            }.Select(p => new Vertex(p, Vector3.UnitY, default)),
        ];
        var roofs = run.Scene.Add("roofs");
        roofs.Position = new(20, 0, 0);
        roofs.Add<MeshCollider>(m => m.Mesh = new("roofs", points, [0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7]));
        var hits = new List<RayHit>();
        Physics.RaycastAll(new(20.5f, 5, 0.2f), -Vector3.UnitY, hits);
        Assert.Equal(1, Assert.Single(hits).Point.Y, 0.001f);
        var found = new List<Collider>();
        Physics.OverlapSphere(new(20, 0.5f, 0), 1, found);
        Assert.Single(found);
        Physics.OverlapBox(new(20, 0.5f, 0), new(1, 0.5f, 1), Quaternion.Identity, found);
        Assert.Empty(found);
    }

    [Fact]
    public void Asking_makes_no_garbage()
    {
        using var run = new Run();
        for (var i = 0; i < 50; i++)
            Box(run, "box", new(i % 7 * 2, 0, i / 7 * 2));
        var hits = new List<RayHit>(64);
        var found = new List<Collider>(64);
        void Ask()
        {
            Physics.Raycast(new(0, 5, 0), -Vector3.UnitY, out _);
            Physics.RaycastAll(new(-5, 0, 0), Vector3.UnitX, hits);
            Physics.SphereCastAll(new(-5, 0, 0), 0.5f, Vector3.UnitX, hits);
            Physics.OverlapSphere(Vector3.Zero, 5, found);
            Physics.OverlapBox(Vector3.Zero, new(5), Quaternion.Identity, found);
        }
        for (var i = 0; i < 3; i++)
            Ask();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Ask();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
