/*
 * Draws small scenes through the instanced renderer and checks the outcome, either by comparing
 * pictures pixel by pixel or by counting the copies of a mesh that were drawn. Each test opens its
 * own InstanceYard, registers a mesh or a signature, adds instances, then plays frames and judges
 * them. Copies tells of the latest drawing, so it has to be read before another picture is taken.
 * Colour tells levels apart: Cube is red, Coarse is blue, and RedAndBlue counts both in the middle
 * of a picture. Distances are reckoned from the yard's camera, which starts at z = -20 and looks
 * toward +z.
 */
using static Quarnby.Tests.InstanceYard;

namespace Quarnby.Tests;

/// <summary>What the kernels and the indirect draws make of instances, judged by pixels and by what was drawn.</summary>
public class InstancePictureTests
{
    private static readonly Mesh Floor = Box("floor", new(600, 0.1f, 600), "#B0B0B0");
    /// <summary>
    /// As large as Cube but blue, so a change of level alters the colour of the pixels and not the
    /// outline.
    /// </summary>
    private static readonly Mesh Coarse = Box("coarse", new(2), "#2F45C8");

    /// <summary>
    /// One part has Paint and the other Glow, so a single mesh brings both into the compared
    /// pictures.
    /// </summary>
    private static readonly Mesh Kiosk = ModelRecipe
        .Make(
            "kiosk",
            static kit =>
            {
                kit.Block(default, new(3, 4, 2), Finish.Of("#C8452F") with { Paint = 1 });
                kit.Box(new(0.7f, 2, -1), new(1, 1, 0.2f), Finish.Of("#FFD080") with { Glow = 1 });
            }
        )
        .Levels[0];

    /// <summary>
    /// Ordinary nodes give the reference picture, and the same kiosks drawn as instances have to
    /// match it.
    /// </summary>
    [Theory]
    [InlineData(10, false)]
    [InlineData(22, false)]
    [InlineData(16, true)]
    public void Instances_look_like_nodes_with_paint_glow_and_both_shadows(float hour, bool byProbes)
    {
        using var yard = new InstanceYard(config => config.supportLegacyLightProbes = byProbes);
        Daylight.SetHour(hour);
        yard.Show(Floor, new(0, -0.05f, 0));
        yard.Look(new(0, 14, -24), new(0, 0, 20));
        var (random, kiosk) = (new Random(3), yard.Register(Kiosk));
        // Ten columns 9 m apart and fifteen rows 12 m apart: i = 37 stands at x = 7 * 9 - 40 = 23
        // and z = 3 * 12 = 36 with a scale of 1.2. The array fixes the random turns, which a lazy
        // sequence would roll anew for the nodes and for the instances.
        var instances = Enumerable
            .Range(0, 150)
            .Select(i =>
                At(kiosk, (i % 10 * 9) - 40, 0, i / 10 * 12) with
                {
                    rotation = Maths.Yaw(random.Next(360)),
                    scale = new(1 + (i % 3 * 0.2f)),
                }
            )
            .ToArray();
        Color? PaintOf(int i) => i % 2 == 0 ? Color.Hex("#3060D0") : null;
        // Kept to prove below that the kiosks cover a good part of the picture; two empty pictures
        // would match as well.
        var empty = yard.Frames();

        var nodes = instances.Select(it => yard.Show(Kiosk, it.position)).ToArray();
        for (var i = 0; i < nodes.Length; i++)
        {
            nodes[i].Rotation = instances[i].rotation;
            nodes[i].LocalScale = instances[i].scale;
            nodes[i].Get<ModelRenderer>()!.Paint = PaintOf(i);
        }
        var expected = Pictures.TakeScreen();
        // The nodes have to go before the instances come, or both would be drawn in the same
        // places.
        Array.ForEach(nodes, static node => node.DestroyNow());
        // An empty wide shadow map, which the next twelve frames draw anew.
        Pictures.TakeScreen();
        var slots = yard.Add(instances);
        // Only the even slots get a colour. PaintOf is null for the odd ones, which keep the look
        // of an unpainted node.
        for (var i = 0; i < slots.Length; i += 2)
            yard.Renderer.SetInstanceColor(slots[i], PaintOf(i)!.Value);
        var drawn = yard.Frames(13);

        Assert.True(Difference(empty, expected) > 20_000);
        // Up to 30 of the 480 * 270 pixels may differ. Light from probes is allowed a wider
        // rounding, 12 steps a channel instead of 2.
        Assert.InRange(Difference(expected, drawn, rounding: byProbes ? 12 : 2), 0, 30);
        Assert.InRange(Difference(drawn, Pictures.TakeScreen()), 0, 30);
    }

    [Fact]
    public void A_mirrored_instance_shows_its_outside()
    {
        using var yard = new InstanceYard();
        var slot = yard.Add(At(yard.Register(Cube), 3, 1, -12))[0];
        var plain = yard.Frames();

        // A negative scale on one axis reverses the winding of the triangles. If culling took no
        // account of that, the inner faces would show and the picture would change.
        yard.Renderer.SetInstanceScale(slot, new(-1, 1, 1));

        Assert.InRange(Difference(plain, yard.Frames(2)), 0, 30);
        Assert.Equal(1, Copies(Cube));
    }

    /// <summary>
    /// The cubes stand 10, 20 ... 120 m ahead, and the levels end at 36 and 86 m times both biases.
    /// With 1 * 1 that gives three fine (10 to 30) and five coarse (40 to 80); with 2 * 1 the ends
    /// are 72 and 172 m, so seven and five; 2 * 0.5 is 1 again.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 3, 5)]
    [InlineData(2, 1, 7, 5)]
    [InlineData(2, 0.5f, 3, 5)]
    public void Levels_follow_the_distance_and_the_biases(float detailBias, float cameraBias, int fine, int coarse)
    {
        using var yard = new InstanceYard();
        GraphicsSettings.DetailBias = detailBias;
        yard.Camera.Node.Add<KelvaneCameraSettings>().lodBiasMultiplier = cameraBias;
        var proto = yard.Renderer.RegisterRenderSignature(Signature([Cube, Coarse], 36, 86));
        // The last cube is 10 m behind the camera and must not be counted.
        yard.Add([.. Enumerable.Range(1, 12).Select(i => At(proto, 0, 4, (i * 10) - 20)), At(proto, 0, 4, -30)]);
        // The cubes stand in one line, where the nearest would hide the rest and spoil the count.
        yard.Config.SetGPUOcclusionCulling(false);

        yard.Frames();

        Assert.Equal((fine, coarse), (Copies(Cube), Copies(Coarse)));
    }

    [Fact]
    public void An_excluded_camera_gets_neither_instances_nor_their_shadows()
    {
        using var yard = new InstanceYard();
        var other = yard.Run.Scene.Add("other").Add<Camera>();
        // Both cameras share a place, so only the exclusion can make their counts differ.
        other.Node.Position = yard.Camera.Node.Position;
        var settings = other.Node.Add<KelvaneCameraSettings>(static s => s.ExcludeFromRendering = true);
        yard.Add(At(yard.Register(Cube), 0, 4, 0));
        Run.Frames(1);

        // The first camera sees one copy and its shadow, the second nothing. Seen reads the counts
        // right after its own picture, before the next camera draws.
        Assert.All([Seen(yard.Camera), Seen(other)], static (seen, i) => Assert.Equal(i == 0 ? (1, true) : (0, false), seen));
        // The exclusion holds only while the settings component is enabled.
        settings.IsEnabled = false;
        Assert.Equal((1, true), Seen(other));

        static (int, bool) Seen(Camera camera)
        {
            Pictures.Take(camera, 64, 36);
            return (Copies(Cube), Renderer.ShadowTriangles > 0);
        }
    }

    [Theory]
    [InlineData(AnimatedCrossfadeMode.PerPrototype)]
    [InlineData(AnimatedCrossfadeMode.PerInstance)]
    public void One_level_fades_into_the_next_without_a_gap(AnimatedCrossfadeMode mode)
    {
        using var yard = new InstanceYard(config => config.animatedCrossfadeMode = mode);
        // The fine level ends at 10 m. The cube is 8 m from the first eye and 12 m from the
        // second, so moving back starts the fade.
        var signature = Signature([Cube, Coarse], 10, 100);
        signature.asset!.fadeMode = LodFadeMode.CrossFade;
        signature.animateCrossFading = true;
        signature.lodFadeDuration = 0.3f;
        yard.Add(At(yard.Renderer.RegisterRenderSignature(signature), 0, 4, -12));
        yard.Frames(2, 0.02);
        Assert.Equal((1, 0), (Copies(Cube), Copies(Coarse)));

        yard.Look(new(0, 4, -24), new(0, 4, 0));
        // 35 frames of 0.02 s make 0.7 s, more than twice the 0.3 s of the fade, so it surely ends
        // within them.
        var redness = Enumerable.Range(0, 35).Select(_ => RedAndBlue(yard.Frames(1, 0.02))).ToArray();

        Assert.Equal((0, 1), (Copies(Cube), Copies(Coarse)));
        // Every one of the 256 pixels belongs to one level or the other in each frame; a hole
        // would let the sky through and lower the sum.
        Assert.All(redness, static pixels => Assert.Equal(256, pixels.Red + pixels.Blue));
        Assert.Equal(redness.Select(static p => p.Red).OrderDescending(), redness.Select(static p => p.Red));
        // A fade of 0.3 s spans about 15 frames. More than ten different counts show that it goes
        // in steps and is no sudden switch.
        Assert.True(redness.Distinct().Count() > 10);

        yard.Look(new(0, 4, -20), new(0, 4, 0));
        // Back at 8 m the fine level is due again. The snap skips the fade, so a single frame has
        // to show it alone.
        yard.Renderer.SnapCrossfadeState(yard.Camera);
        yard.Frames(1, 0.02);
        Assert.Equal((1, 0), (Copies(Cube), Copies(Coarse)));
    }

    /// <summary>
    /// The cube's centre is 2.22, 2.7 or 3.3 m ahead, and it is gone, half there or whole. Without
    /// a fade mode it stays whole even at 2.22 m.
    /// </summary>
    [Theory]
    [InlineData(true, 2.22f, 0)]
    [InlineData(true, 2.7f, 128)]
    [InlineData(true, 3.3f, 256)]
    [InlineData(false, 2.22f, 256)]
    public void What_fades_gives_way_to_an_eye_right_before_it(bool fades, float metres, int pixels)
    {
        using var yard = new InstanceYard();
        var signature = Signature([Cube, Coarse], 10, 100);
        (signature.asset!.fadeMode, signature.animateCrossFading) = (fades ? LodFadeMode.CrossFade : LodFadeMode.None, fades);
        yard.Add(At(yard.Renderer.RegisterRenderSignature(signature), 0, 3.65f, metres - 20));
        Assert.Equal(pixels, RedAndBlue(yard.Frames(2)).Red);
    }

    /// <summary>Its crown is far above.</summary>
    [Theory]
    [InlineData(0.7f, false)]
    [InlineData(2, true)]
    public void A_trunk_right_before_the_eye_gives_way(float metres, bool isSeen)
    {
        using var yard = new InstanceYard();
        var signature = Signature([Cube, Coarse], 10, 100);
        (signature.asset!.fadeMode, signature.animateCrossFading) = (LodFadeMode.CrossFade, true);
        var proto = yard.Renderer.RegisterRenderSignature(signature);
        // Scaled to 0.4 * 24 * 0.4 m, the cube has its centre 4.5 m above the eye. From 0.7 m away
        // that centre is still about 4.6 m off, so a distance to the centre would not tell how
        // near the trunk is.
        yard.Add(new InstanceData(new(0, 8.5f, metres - 20), Quaternion.Identity, new(0.2f, 12, 0.2f), proto));
        Assert.Equal(isSeen, RedAndBlue(yard.Frames(2)).Red > 0);
    }

    [Theory]
    [InlineData(5, 0)]
    [InlineData(-18, 256)]
    public void What_fades_gives_way_where_it_would_hide_what_the_camera_follows(float followed, int pixels)
    {
        using var yard = new InstanceYard();
        var signature = Signature([Cube, Coarse], 10, 100);
        (signature.asset!.fadeMode, signature.animateCrossFading) = (LodFadeMode.CrossFade, true);
        yard.Add(At(yard.Renderer.RegisterRenderSignature(signature), 0, 4, -12));
        // The cube stands at z = -12. A subject at z = 5 is behind it and would be hidden, so the
        // cube gives way; one at z = -18 is in front of it, and the cube stays whole.
        yard.Camera.Subject = new(0, 4, followed);
        Assert.Equal(pixels, RedAndBlue(yard.Frames(2)).Red);
    }

    [Fact]
    public void In_its_band_an_instance_is_shared_between_two_levels()
    {
        using var yard = new InstanceYard();
        var signature = Signature([Cube, Coarse], 10, 100);
        (signature.asset!.fadeMode, signature.asset.lodFadeTransitionWidths) = (LodFadeMode.CrossFade, [0.06f, 0]);
        yard.Add(At(yard.Renderer.RegisterRenderSignature(signature), 0, 4, -12));

        Assert.Equal((128, 128), RedAndBlue(yard.Frames()));
    }

    /// <summary>
    /// The kept share falls from 1 at 40 m to 0.4 at 80 m and is multiplied by the density of the
    /// group. At 60 m, halfway, it is 0.7, hence 700 of 1000; at 100 m with a density of 0.5 it is
    /// 0.4 * 0.5, hence 200.
    /// </summary>
    [Theory]
    [InlineData(20, 1, 1000)]
    [InlineData(60, 1, 700)]
    [InlineData(100, 1, 400)]
    [InlineData(100, 0.5f, 200)]
    [InlineData(20, 0, 0)]
    public void Instances_thin_out_with_distance_and_density(float distance, float density, int expected)
    {
        using var yard = new InstanceYard();
        var signature = Signature([Cube]);
        signature.prototypeGroup = new() { density = density };
        (signature.enableDistanceDensity, signature.distanceDensityMode) = (true, DistanceDensityMode.RawDistance);
        (signature.densityStartDistance, signature.densityEndDistance, signature.densityMinFraction) = (40, 80, 0.4f);
        var proto = yard.Renderer.RegisterRenderSignature(signature);
        // A grid of 40 by 25 in steps of 3 cm, so small that all instances have nearly the same
        // distance.
        yard.Add([.. Enumerable.Range(0, 1000).Select(i => At(proto, i % 40 * 0.03f, 4 + (i / 40 * 0.03f), distance - 20))]);

        yard.Frames();

        // For an expected 0 the range shrinks to exactly 0.
        Assert.InRange(Copies(Cube), expected * 0.85, expected * 1.15);
    }

    [Theory]
    [InlineData(HZBTightness.Loose, false, false)]
    [InlineData(HZBTightness.Tight, false, true)]
    [InlineData(HZBTightness.Aggressive, false, false)]
    [InlineData(HZBTightness.Tight, true, false)]
    public void What_a_wall_hides_is_left_out_and_no_picture_shows_it(HZBTightness tightness, bool retests, bool hidesCasters)
    {
        using var yard = new InstanceYard(c =>
            (c.hzbTightness, c.useHZBRetestPass, c.shadowCasterOcclusion) = (tightness, retests, hidesCasters)
        );
        // The other cases run every kernel, as a graphics card does.
        yard.Renderer.SparesDispatches = tightness == HZBTightness.Aggressive;
        yard.Show(Floor, new(0, -0.05f, 0));
        // The wall reaches from x = -58 to x = 2, just past the camera at x = 0, so it hides the
        // cubes on one side only.
        yard.Show(Wall, new(-28, 0, 0));
        var (random, cube) = (new Random(2), yard.Register(Cube));
        for (var chunk = 0; chunk < 8; chunk++)
            yard.Add([
                .. Enumerable
                    .Range(0, 60)
                    .Select(_ => At(cube, (chunk * 12) - 48 + random.Next(12), random.Next(1, 12), random.Next(10, 90))),
            ]);
        Run.Frames(1, 0);
        var (still, all) = (Pictures.TakeScreen(), Copies(Cube));
        // Not one step of difference is allowed: only cubes that add nothing to the picture may be
        // left out. The two frames played here are also the ones whose copies are counted next.
        Assert.Equal(0, Difference(still, yard.Frames(2), rounding: 0));
        Assert.InRange(Copies(Cube), 1, all - 80);

        // Sideways at 25 metres a second, turning, and then a cut.
        for (var step = 1; step <= 5; step++)
        {
            yard.Look(step < 5 ? new(step * 0.8f, 4, -20) : new(-30, 4, 100), new(-step, 4, 0));
            var frame = yard.Frames();
            // The frame drawn right after the move must show as much red as a second picture from
            // the same place; a cube left out by mistake would lower its count.
            Assert.Equal(Reds(Pictures.TakeScreen()), Reds(frame));
        }

        // Counts the pixels of cubes by their colour: 200 is above 47 * 1.5 and 69 * 1.4, while
        // the wall's 235 is below 192 * 1.5.
        static int Reds(Picture picture)
        {
            var (p, count) = (picture.Pixels, 0);
            for (var i = 0; i < p.Length; i += 4)
                count += p[i] > p[i + 2] * 1.5 && p[i] > p[i + 1] * 1.4 ? 1 : 0;
            return count;
        }
    }

    /// <summary>
    /// Seen from x = 0, the line to the cube crosses the near wall at x = 0.7, and that wall begins
    /// at 0. From x = -1 it passes at -0.25, and at the far wall, which ends at x = 1, it passes at
    /// 4. One step sideways thus uncovers the cube between both edges.
    /// </summary>
    [Fact]
    public void What_comes_into_a_gap_between_a_near_and_a_far_wall_is_there_at_once()
    {
        using var yard = new InstanceYard();
        yard.Show(Wall, new(30, 4, -14));
        yard.Show(Wall, new(-29, 4, 20));
        yard.Add(At(yard.Register(Cube), 14, 4, 100));
        yard.Frames(2);
        Assert.Equal(0, Copies(Cube));

        yard.Look(new(-1, 4, -20), new(-1, 4, 0));
        // Just one frame is played, so a cube that appeared a frame late would fail the test.
        yard.Frames();

        Assert.Equal(1, Copies(Cube));
    }

    [Fact]
    public void Probes_light_each_instance_by_its_place()
    {
        using var yard = new InstanceYard(static config => config.supportLegacyLightProbes = true);
        // Without the sun, the colour of the grey cube comes from the probes.
        Daylight.SunIntensity = 0;
        var slot = yard.Add(At(yard.Register(Box("grey", new(2), "#C0C0C0")), 0, 4, -12))[0];
        LightProbes.Sample = static position =>
        {
            var light = new Harmonics();
            // Blue below z = -12.5 and red elsewhere, so the cube at z = -12 starts red.
            light.Set(0, position.Z < -12.5f ? Vector3.UnitZ : Vector3.UnitX);
            return light;
        };
        Assert.Equal((256, 0), RedAndBlue(yard.Frames()));

        yard.Renderer.SampleInstanceLightProbe(slot, new(0, 4, -11));
        // Two samples for one slot before the next frame: the later one, in the blue part, has to
        // win.
        yard.Renderer.SampleInstanceLightProbe(slot, new(0, 4, -13));

        Assert.Equal((0, 256), RedAndBlue(yard.Frames()));
    }

    /// <summary>Of the 16 × 16 pixels in the middle; the sky is neither.</summary>
    private static (int Red, int Blue) RedAndBlue(Picture picture)
    {
        // Takes red, green and blue of each pixel from a buffer of four bytes a pixel. At 480 *
        // 270 these are rows 127 to 142 and columns 232 to 247.
        var middle = Enumerable
            .Range(0, 256)
            .Select(i =>
                picture
                    .Pixels.AsMemory(
                        (((picture.Height / 2) - 8 + (i / 16)) * picture.Width * 4) + (((picture.Width / 2) - 8 + (i % 16)) * 4),
                        3
                    )
                    .ToArray()
            )
            .ToArray();
        return (middle.Count(static p => p[0] > p[2] * 1.5), middle.Count(static p => p[2] > p[0] * 2.5));
    }
}
