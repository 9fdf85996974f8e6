/*
 * Checks how templates turn into render signatures, and how the renderer shares, retires and
 * reuses the prototypes made from them. Tower and Template build nodes whose levels are spikes of
 * different heights, so a height tells which mesh ended up where. The extraction tests read only
 * the signature, while those on registration go through the renderer's indices, holders and
 * frames. Each test has its own bench, so indices start afresh.
 */
namespace Quarnby.Tests;

public sealed class InstancePrototypeTests
{
    private static Model Tower(params float[] heights) =>
        new("tower", [.. heights.Select(InstanceBench.Spike)], [20, 55]) { VanishAt = 300 };

    private static Node Template(Model model, Node? parent = null)
    {
        var node = parent is null ? new Node("Hut") : new Node("part", parent);
        node.Add<ModelRenderer>().Model = model;
        return node;
    }

    [Fact]
    public void A_prototype_is_shared_outlives_its_last_holder_by_the_grace_period_and_passes_its_index_on()
    {
        using var bench = new InstanceBench();
        var (renderer, template) = (bench.Renderer, Template(Tower(9, 8)));
        Template(Tower(2), template);
        var (first, other) = (renderer.RegisterRenderSignatureFromTemplate(template), bench.NewPrototype());
        // The same template gives the same index again and adds a second holder. The two combined
        // meshes, one for each level, still have a single reference.
        Assert.Equal([first], renderer.RegisterRenderSignaturesFromTemplate(template));
        Assert.Equal([1, 1], renderer.CombineCache.GetEntries().Select(entry => entry.refCount));
        // Two registrations need two releases: only the second lets go of the last holder and
        // returns true, and the third finds nothing to release.
        Assert.Equal([false, true, false], Enumerable.Repeat(first, 3).Select(renderer.UnregisterRenderSignature));

        Run.Frames(29, 1);
        // Retaining it just before the grace period ends saves the prototype. The period then
        // starts anew at the next release, so another 29 frames don't remove it but two more do.
        Assert.True(renderer.TryRetainPrototype(first, renderer.GetPrototype(first)));
        Run.Frames(5, 1);
        renderer.UnregisterRenderSignature(first);
        Run.Frames(29, 1);
        Assert.False(renderer.IsPrototypeRemoved(first));
        Run.Frames(2, 1);
        // The removed prototype keeps its place in the count, but no longer its combined meshes.
        // Its index goes to the next new prototype, so the template itself gets a fresh one
        // afterwards.
        Assert.Equal((2, 1, 0), (renderer.PrototypeCount, renderer.ActivePrototypeCount, renderer.CombineCache.Count));
        Assert.Equal(first, bench.NewPrototype());
        Assert.Equal(other + 1, renderer.RegisterRenderSignatureFromTemplate(template));
    }

    [Fact]
    public void A_groups_shadow_settings_reach_its_chunks_and_prototypes_that_became_twins_share_a_key()
    {
        using var bench = new InstanceBench();
        var (renderer, group, asset) = (bench.Renderer, new KelvanePrototypeGroup(), InstanceBench.NewSignature().asset);
        var (near, far) = (Register(10), Register(30));
        var chunk = bench.NewChunk(5, near);
        Assert.Equal(10, renderer.GetChunkDebugInfo(chunk).shadowDistance);

        group.SetMaxShadowDistance(70, useScene: false);
        Assert.Equal(70, renderer.GetChunkDebugInfo(chunk).shadowDistance);
        // The group's change also altered what the prototypes are found by, so asking for 70 finds
        // the first one. The second now has the same settings and is found once the first is
        // removed.
        Assert.Equal(near, Register(70));
        group.SetShadowsEnabled(false);
        Assert.Equal(0u, renderer.GetChunkDebugInfo(chunk).maxShadowCascade);
        renderer.RemovePrototype(near);
        Assert.Equal(far, Register(70));

        // Mesh, materials and group are the same at each call, so only the distance can tell the
        // prototypes apart.
        int Register(float distance) =>
            renderer.RegisterRenderSignature(
                new()
                {
                    asset = asset,
                    prototypeGroup = group,
                    maxShadowDistance = distance,
                }
            );
    }

    [Theory]
    [InlineData(new float[] { 9, 8, 7 }, 0, new float[] { 20, 55, 300 })]
    [InlineData(new float[] { 9, 8 }, 0, new float[] { 20, 300 })]
    [InlineData(new float[] { 9 }, 0, new float[] { 300 })]
    [InlineData(new float[] { 9, 8, 7 }, 50, new float[] { 20, 40, 40 })]
    [InlineData(new float[] { 0.02f, 0.02f, 0.02f }, 0, new float[] { 20, 55, 67 })]
    public void Levels_change_and_end_at_the_distances_of_the_model(float[] heights, float layerReach, float[] distances)
    {
        using var bench = new InstanceBench();
        // Must be set before the extraction, which reads it. A reach of 50 pulls the ends at 55
        // and 300 in to 40 but leaves the one at 20.
        if (layerReach > 0)
            bench.Config.layerReach[Layers.NameOf(0)] = layerReach;
        var signature = KelvaneRenderer.ExtractRenderSignature(Template(Tower(heights)))!;
        // Turns the screen sizes back into distances, since a size shrinks in proportion to the
        // distance. Rounding takes out the float error.
        Assert.Equal(distances, signature.lodScreenSizes!.Select(size => MathF.Round(signature.LodReferenceSize / 1.154f / size)));
        Assert.True(signature.LodReferenceSize / 2 >= heights[0]);
    }

    [Fact]
    public void An_empty_last_level_ends_the_prototype_where_it_would_begin()
    {
        using var bench = new InstanceBench();
        // The second level has no vertices, so a single screen size is left, and it ends the
        // prototype at 20.
        var model = new Model("bench", [InstanceBench.Spike(), new("nothing", [], [])], [20]);
        var signature = KelvaneRenderer.ExtractRenderSignature(Template(model))!;
        Assert.Equal(20, signature.LodReferenceSize / 1.154f / Assert.Single(signature.lodScreenSizes!), 0.01f);
    }

    [Fact]
    public void A_root_with_levels_takes_in_the_renderers_below_it_at_their_places()
    {
        using var bench = new InstanceBench();
        var template = Template(Tower(9, 8));
        // Mirrored in z and moved to x = 10, this part reaches from 9 to 11. That is why the
        // combined bounds end at 11, while their height of 8 comes from the root's second level.
        var mirrored = Template(Tower(2), template);
        (mirrored.LocalPosition, mirrored.LocalScale) = (new(10, 0, 0), new(1, 1, -1));
        mirrored.Get<ModelRenderer>()!.Material = Material.Grass;
        // The part below still casts a shadow, so the mask must keep both levels.
        template.Get<ModelRenderer>()!.CastsShadow = false;
        // Inactive, so it must be left out; otherwise the bounds would be 50 high.
        Template(Tower(50), template).IsActive = false;

        var signature = Assert.Single(KelvaneRenderer.ExtractRenderSignatures(template, new()));
        var mesh = signature.GetLODMesh(1)!;
        Assert.Equal("Hut_LOD1_Combined", mesh.Name);
        Assert.Equal([new(0, 3), new MeshPart(3, 3)], mesh.Parts);
        Assert.Equal([Material.Standard, Material.Grass], signature.GetLODMaterials(1));
        Assert.Equal(new(new(-1, 0, 0), new(11, 8, 0)), mesh.Bounds);
        Assert.Equal(0b11u, signature.GetLODShadowMask());
        // Mirroring turns a triangle's front to the back. The stored normal agrees with the order
        // of the corners only if the combining also reversed that order.
        foreach (var corners in mesh.Indices.Select(index => mesh.Vertices[index]).Chunk(3))
            Assert.Equal(
                corners[0].Normal,
                Vector3.Normalize(Vector3.Cross(corners[1].Position - corners[0].Position, corners[2].Position - corners[0].Position))
            );
    }

    [Fact]
    public void Renderers_below_a_plain_root_are_prototypes_of_their_own_with_the_nearest_settings()
    {
        using var bench = new InstanceBench();
        var template = new Node("Yard");
        // Set on the root, these hold for the first part, which has none of its own. The tree
        // brings its own and doesn't take them.
        template.Add<KelvanePrototypeExtraData>(static extra => (extra.densityEndDistance, extra.minScreenSize) = (40, 20));
        var picked = Template(Tower(9, 8, 7), template);
        picked.Add<KelvaneMeshLodData>();
        var tree = Template(Tower(9, 8, 7), template);
        tree.Add<KelvanePrototypeExtraData>(static extra => (extra.overrideLodFadeDuration, extra.lodFadeDuration) = (true, 25));
        tree.Get<ModelRenderer>()!.FadeMode = LodFadeMode.WindTree;

        var signatures = KelvaneRenderer.ExtractRenderSignatures(template, null);
        // The tree comes first although it was added last, so the signatures below are in that
        // order too.
        Assert.Equal([tree, picked], KelvaneRenderer.PrototypeRenderersOf(template).Select(renderer => renderer.Node));
        // The fade of 25 that was asked for comes out as 10.
        Assert.Equal(
            (10, 0b11u, true),
            (signatures[0].lodFadeDuration, signatures[0].percentageFadeMask, signatures[0].windTreeRendererID != 0)
        );
        // The fourth level repeats the mesh of the third, and its size is the root's minScreenSize
        // of 20 taken as a percentage.
        Assert.Equal([9, 8, 7, 7], signatures[1].asset!.lodMeshes!.Select(mesh => mesh!.Bounds.Max.Y));
        Assert.Equal([0.5f, 0.25f, 0.1f, 20 * 0.01f], signatures[1].lodScreenSizes!);
        Assert.Equal(50.01f, signatures[1].densityEndDistance);
    }

    [Fact]
    public void The_fitter_finds_close_radii_and_distrusts_vertices_that_have_left_their_box()
    {
        using var bench = new InstanceBench();
        var fitter = new MeshBoundFitter();
        RegisteredMesh[] meshes = [.. Enumerable.Range(1, 3).Select(id => new RegisteredMesh(InstanceBench.Spike(), id))];
        // Moves a corner after the mesh was built, so its bounds no longer fit. Two meshes are
        // spoiled to show that the warning still comes only once.
        meshes[1].mesh.Vertices[0].Position.X = meshes[2].mesh.Vertices[0].Position.X = -5;
        Array.ForEach(meshes, fitter.Fit);

        // The box of the spike has its centre at (0, 1, 0), from where the lower corners are √2
        // away. Around the upright axis the radius is 1.
        Assert.Equal((MathF.Sqrt(2), 1), (meshes[0].fitRadius, meshes[0].fitCylRadius));
        Assert.Equal(float.PositiveInfinity, meshes[2].fitRadius);
        Assert.Single(bench.Run.Lines, line => line.Contains("does not match its bounds"));
        // Asking uses the news up, so the second call returns false.
        Assert.Equal((true, false), (fitter.ConsumeNewFits(), fitter.ConsumeNewFits()));
        // A mesh that has been fitted doesn't take a prepared fit any more.
        Assert.False(fitter.TrySetPrefit(meshes[0], new(default, 9, 9)));
    }
}
