/*
 * Checks how vehicles bend, shed parts and get repaired, and the mesh cutting and vertex search in
 * the same area. The first two tests hit a simulated vehicle through HitNose and let frames pass
 * before they look. The last two work on geometry alone and need no running game.
 */
using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class DamageTests
{
    /// <summary>
    /// Runs before the first test of the class, so the models are looked up in the shared folder
    /// from the start.
    /// </summary>
    static DamageTests() => ModelCache.Folder = Stage.SharedModels;

    /// <summary>
    /// Copies the positions into a new array, which stays as it was when the mesh bends later.
    /// </summary>
    private static Vector3[] Corners(ModelRenderer renderer) => [.. renderer.Model!.Levels[0].Vertices.Select(static v => v.Position)];

    /// <summary>
    /// The point is given in the vehicle's own space and turned into world space, with a direction
    /// against its Forward, so the nose is hit wherever the vehicle stands.
    /// </summary>
    private static void HitNose(DrivenVehicle vehicle, float impulse) =>
        vehicle.Car.Damage!.Hit(new(vehicle.Node.ToWorld(new(0.6f, 0.6f, 2.55f)), -vehicle.Node.Forward), impulse);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_vehicle_bends_its_own_mesh_no_further_than_allowed_and_keeps_it_among_the_preferences(bool withWorkers)
    {
        using var vehicle = new DrivenVehicle();
        Veltra_RuntimeSettings.VeltraSettingsInstance!.multithreading = withWorkers;
        var damage = vehicle.Car.Damage!;
        var bumper = damage.meshFilters[0];
        // The model is remembered before the first hit, because the bumper must then bend a mesh
        // of its own and leave this one as it was for other vehicles.
        var (shared, whole) = (bumper.Model!, Corners(bumper));
        float Bent() => whole.Zip(Corners(bumper), Vector3.Distance).Max();
        // Worker threads may finish in any frame, so this runs frame after frame for up to 20
        // seconds of real time. The message is built after the wait and thus reports the last
        // bend.
        void Await(float bent) =>
            Assert.True(
                SpinWait.SpinUntil(
                    () =>
                    {
                        Run.Frames(1);
                        return MathF.Abs(Bent() - bent) < 1e-4f;
                    },
                    20_000
                ),
                $"It is bent by {Bent()} m."
            );

        // Two hits, so that the limit is tested against damage that adds up.
        HitNose(vehicle, 10);
        HitNose(vehicle, 10);
        Await(damage.maximumDamage);
        Assert.Equal(whole, shared.Levels[0].Vertices.Select(static v => v.Position));
        // Copied to an array, because the repair resets the flags that Load must bring back.
        var broken = damage.lights.Select(static l => l.broken).ToArray();
        damage.Save();
        Veltra.Repair(vehicle.Car);
        Await(0);
        Assert.DoesNotContain(damage.lights, static l => l.broken);
        damage.Load();
        Await(damage.maximumDamage);
        Assert.Equal(broken, damage.lights.Select(static l => l.broken));
    }

    [Fact]
    public void A_bonnet_comes_loose_then_off_and_a_wheel_can_too_until_the_repair()
    {
        using var vehicle = new DrivenVehicle();
        var damage = vehicle.Car.Damage!;
        var bonnet = damage.parts[0];
        var hinge = bonnet.Node.LocalPosition;
        // Knocks add up: 9.9 is not enough, but with 0.2 more the sum of 10.1 loosens the bonnet.
        bonnet.OnCollision(9.9f);
        Assert.False(bonnet.IsLoose);
        bonnet.OnCollision(0.2f);
        vehicle.Cruise(70, 12);
        Assert.True(bonnet is { IsLoose: true, broken: false } && Vector3.Distance(hinge, bonnet.Node.LocalPosition) < 0.05f);
        (damage.wheelDetachment, damage.wheelDamageMultiplier) = (true, 1);
        HitNose(vehicle, 10);
        // Long enough for the bonnet to be torn off and then switched off. It has left the
        // vehicle's node tree by then, so the repair has to hang it back as well.
        DrivenVehicle.Run(5.2f);
        Assert.True(bonnet is { broken: true, Node: { Parent: null, IsActive: false } });
        Assert.Contains(vehicle.Car.AllWheelColliders, static w => !w.IsRolling);
        Veltra.Repair(vehicle.Car);
        DrivenVehicle.Run(0.1f);
        Assert.True(bonnet.Node.IsActive && Vector3.Distance(hinge, bonnet.Node.LocalPosition) < 0.05f);
        Assert.All(vehicle.Car.AllWheelColliders, static w => Assert.True(w.IsRolling));
    }

    [Fact]
    public void Every_bumper_is_cut_out_of_its_body_from_side_to_side()
    {
        foreach (var model in VehicleCatalog.Models)
        {
            var body = model.Body.Levels[0];
            var pieces = MeshEdits.TakeApart(body, model.Bumpers);
            // The last piece is the body without its bumpers. Equal sums mean that no triangle was
            // lost or doubled by the cut.
            Assert.Equal(body.TriangleCount, pieces.Sum(static p => p.TriangleCount));
            Assert.All(pieces[..^1], bumper => Assert.True(bumper.Bounds.Size.X > 1.4f, $"{model.Name} has no bumper in its box."));
        }
    }

    [Fact]
    public void An_octree_that_has_split_loses_no_vertex()
    {
        var octree = new Veltra_Octree(new(new(-1), new(1))) { maxVerticesPerNode = 8 };
        // An empty tree answers with the zero vector.
        Assert.Equal(Vector3.Zero, octree.FindNearestVertex(Vector3.One));
        // Five steps of 0.5 along each axis, from -1 to 1. For i = 37 the steps are 2, 2 and 1,
        // which gives (0, 0, -0.5).
        Vector3[] grid = [.. Enumerable.Range(0, 125).Select(static i => (new Vector3(i % 5, i / 5 % 5, i / 25) / 2) - Vector3.One)];
        foreach (var vertex in grid)
            octree.Insert(vertex);
        // 125 vertices exceed the 8 allowed, so the root must have handed all of its own to its
        // children.
        Assert.Empty(octree.root.vertices);
        // An offset of 0.1 is less than half the spacing of 0.5, so the nearest vertex is still
        // the same one. At the upper edge the sought point, 1.1, lies outside the box.
        Assert.All(grid, vertex => Assert.Equal(vertex, octree.FindNearestVertex(vertex + new Vector3(0.1f))));
    }
}
