/*
 * Checks that props and nodes handed over to the instanced renderer are still drawn where they
 * should be. PropGroup.Show takes props with their placements, while GameObjectGroupBaker.Convert
 * takes living nodes and has to follow their later changes. The tests play a few frames so that
 * changes reach the renderer, then count copies or compare pictures.
 */
using Quarnby.Content;
using static Quarnby.Tests.InstanceYard;

namespace Quarnby.Tests;

/// <summary>Baked groups and linked nodes, by what is drawn.</summary>
public class InstanceGroupTests
{
    [Fact]
    public void Baked_copies_are_drawn_where_and_as_finely_as_a_view_sees_them()
    {
        // The view that gives the wanted counts below knows nothing of things hiding one another,
        // so that culling is off.
        using var yard = new InstanceYard(static config => config.SetGPUOcclusionCulling(false));
        var model = new Model("speck", [Cube, Box("coarse", new(2), "#000000")], [40]);
        var random = new Random(3);
        Placement[] places =
        [
            .. Enumerable.Range(0, 4000).Select(_ => new Placement(new Vector3(random.Next(-200, 200), 0, random.Next(-200, 200)))),
        ];
        PropGroup.Show(yard.Run.Scene.Add("crowd"), places.Select(place => (Prop.Plain(model), place)));

        yard.Frames(2);

        var view = new View();
        yard.Camera.SetView(view, 16f / 9);
        for (var level = 0; level < 2; level++)
        {
            // Counts on the processor what the kernels should draw. The radius of 1.7 is about
            // half the diagonal of a 2 m cube, √3.
            var wanted = places
                .Select(static p => p.Matrix.Translation)
                .Count(p => view.Sees(p, 1.7f) && view.LevelOf(model, view.DistanceTo(p)) == level);
            // The bounds are loose because the two ways of culling need not agree at the edges.
            Assert.InRange(Copies(model.Levels[level]), 0.9 * wanted, 1.15 * wanted);
        }
    }

    [Fact]
    public void The_top_of_a_tower_stays_when_its_foot_is_out_of_sight()
    {
        using var yard = new InstanceYard();
        var tower = ModelRecipe.Make("test tower", static kit => kit.Block(default, new(2, 80, 2), Finish.Of("#EBDDC0")));
        PropGroup.Show(yard.Run.Scene.Add("town"), [(Prop.Plain(tower), new Placement(Vector3.Zero))]);
        // The eye is 70 m up and looks upward, so the foot of the 80 m tower is far below the
        // picture. Culling by the placement's point alone would lose the tower.
        yard.Look(from: new(0, 70, -50), at: new(0, 85, 0));

        yard.Frames(2);

        Assert.Equal(1, tower.Levels.Sum(Copies));
    }

    [Fact]
    public void A_prop_can_be_taken_away_and_follows_the_draw_distance()
    {
        using var yard = new InstanceYard();
        var post = new Prop(Model.Of(Cube)) { Topples = true };
        Vector3[] spots = [new(-5, 4, 0), new(5, 4, 0), new(0, 4, 60)];
        var group = PropGroup.Show(yard.Run.Scene.Add("street"), spots.Select(spot => (post, new Placement(spot))))[0];

        group.SetShown(post, spots[0], false);
        // The renderer is built up anew, and the prop that was taken away must not return with it.
        yard.Renderer.Reinitialize();
        yard.Frames(2);
        Assert.Equal(2, Copies(Cube));

        (GraphicsSettings.DrawDistance, GraphicsSettings.DrawDistanceLayers) = (50, Layers.Mask(post.Layer));
        yard.Frames(2);
        // The post at z = 60 is 80 m from the camera, beyond the 50 m set for its layer; the one
        // at x = 5 is about 21 m away and stays.
        Assert.Equal(1, Copies(Cube));
    }

    [Fact]
    public void Linked_nodes_look_as_they_would_alone_whatever_happens_to_them()
    {
        using var yard = new InstanceYard();
        var model = Model.Of(Cube);
        var nodes = Enumerable.Range(-2, 5).Select(i => yard.Show(Cube, new(4 * i, 4, 0))).ToList();
        // All nodes share one model object.
        nodes.ForEach(node => node.Get<ModelRenderer>()!.Model = model);
        var group = GameObjectGroupBaker.Convert(yard.Run.Scene.Add("group"), nodes);
        yard.Frames(2);

        // The copy takes the slot of one that was woken, moved and destroyed in the same frame.
        (nodes[0].IsActive, nodes[0].IsActive, nodes[0].Position) = (false, true, new(0, 9, 0));
        nodes[0].DestroyNow();
        nodes[1].Copy(position: new(-4, 8, 0));
        nodes[2].IsActive = false;
        (nodes[3].IsActive, nodes[3].Position) = (false, new(4, 1, 0));
        (nodes[3].IsActive, nodes[3].LocalScale) = (true, new(1, 1.5f, 1));
        nodes[4].Rotation = Maths.Yaw(30);
        var linked = yard.Frames(3);
        // Five nodes, less the destroyed and the inactive one, plus the copy, make four.
        Assert.Equal(4, Copies(Cube));
        // The nodes' own renderers have to stay hidden, or each node would be drawn twice.
        Assert.All(Scenes.FindAll<ModelRenderer>(), static renderer => Assert.True(renderer.IsHidden));

        // Without the group the nodes draw themselves, which gives the picture to compare with.
        // Tracking has to end as well.
        group.IsEnabled = false;
        Assert.InRange(Difference(linked, yard.Frames(2), rounding: 12), 0, 30);
        Assert.False(KelvaneChangeTracker.TransformTrackingActive);

        group.IsEnabled = true;
        Assert.InRange(Difference(linked, yard.Frames(3), rounding: 12), 0, 30);
    }
}
