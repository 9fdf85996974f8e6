/*
 * Tests rendering from end to end: culling, shadows, ground darkening, paint, lines, world
 * canvases and the memory a frame costs. A test typically opens an offscreen window, then a Run,
 * fills its scene and places a camera with Look. Pictures then renders to bytes, and PixelAt reads
 * the colour at a place that the camera's ToScreen worked out from a world position. Expectations
 * are thus written in world coordinates and as loose colour bounds, not as stored images. Settings
 * such as GraphicsSettings and Daylight are static, so they must be set before the picture that
 * depends on them.
 */
using Quarnby.Content;

namespace Quarnby.Tests;

/// <summary>Draws small scenes without a display and looks at their pixels.</summary>
public class DrawingTests
{
    private const int Width = 160,
        Height = 90;

    /// <summary>
    /// A red box of side 2 around its origin, so its faces lie at -1 and 1. Tests tell it from the
    /// blue sky by comparing red with blue.
    /// </summary>
    private static readonly Model Cube = ModelRecipe.Make(
        "test cube",
        static kit => kit.Box(default, new(2), Finish.Of("#C8452F")),
        Baking.Floating
    );

    /// <summary>
    /// A square of 100 by 100 at height 0, made of two triangles that share the diagonal from
    /// corner 0 to corner 2.
    /// </summary>
    private static readonly Model Floor = Model.Of(
        new("test floor", [Corner(-50, -50), Corner(-50, 50), Corner(50, 50), Corner(50, -50)], [0, 1, 2, 0, 2, 3])
    );

    private static Vertex Corner(float x, float z) => new(new(x, 0, z), Vector3.UnitY, new(0.7f, 0.7f, 0.7f));

    /// <summary>
    /// The position is set before LookAt, because the direction to the target depends on where the
    /// camera stands.
    /// </summary>
    private static Camera Look(Run run, Vector3 from, Vector3 at)
    {
        var camera = run.Scene.Add("camera").Add<Camera>();
        camera.Node.Position = from;
        camera.Node.LookAt(at);
        return camera;
    }

    /// <summary>
    /// Takes what ToScreen returns and ignores its depth. The place must lie within the picture, as
    /// nothing is clamped: an x past the right edge would read from the next row.
    /// </summary>
    private static Color PixelAt(Picture picture, Vector3 place)
    {
        // Four bytes make a pixel and fractions are cut off: in a picture 160 wide, (2.7, 1.2)
        // becomes (160 + 2) * 4 = 648. Rows count upwards, as ToScreen does, so row 0 is the
        // lowest.
        var first = (((int)place.Y * picture.Width) + (int)place.X) * 4;
        return new(picture.Pixels[first] / 255f, picture.Pixels[first + 1] / 255f, picture.Pixels[first + 2] / 255f);
    }

    [Fact]
    public void A_thing_is_seen_where_the_camera_says()
    {
        using var window = Offscreen.Open(Width, Height);
        using var run = new Run();
        var camera = Look(run, new(3, 4, -12), new(0, 1, 0));
        var cube = run.Scene.Add("cube").Add<ModelRenderer>(r => r.Model = Cube).Node;
        cube.Position = new(-2.5f, 2, 1);

        var seen = camera.ToScreen(cube.Position);
        var picture = Pictures.Take(camera, Width, Height);

        Assert.True(PixelAt(picture, seen) is { R: > 0.35f, B: < 0.3f }, "the cube is red");
        // The corner lies at the top right, far from the cube, so a picture that is red all over
        // fails here.
        Assert.True(PixelAt(picture, new(Width - 3, Height - 3, 0)) is var sky && sky.B > sky.R, "the sky is blue");
        // ToWorld needs the depth that ToScreen left in Z to find the same point again.
        Assert.True(Vector3.Distance(cube.Position, camera.ToWorld(new(seen.X, seen.Y), seen.Z)) < 0.01f);
    }

    [Fact]
    public void A_line_thinner_than_a_pixel_is_whole_once_the_picture_has_more_points_than_the_window()
    {
        using var window = Offscreen.Open(Width, Height);
        using var run = new Run();
        var camera = Look(run, new(0, 0, -12), default);
        // One unit of height divided into pixels gives the world size of a pixel at the distance
        // of the origin. The pole is 0.6 of that wide, so it can slip between the centres of
        // pixels.
        var pixel = 1 / (camera.ToScreen(Vector3.UnitY).Y - camera.ToScreen(default).Y);
        var pole = ModelRecipe.Make(
            "test pole",
            kit => kit.Box(default, new(0.6f * pixel, 12, 0.6f * pixel), Finish.Of("#C8452F")),
            Baking.Floating
        );
        // The slight tilt makes the pole cross from one column to the next on its way up. An
        // upright one could hit or miss the pixel centres along its whole length.
        run.Scene.Add("pole").Add<ModelRenderer>(r => r.Model = pole).Node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 0.1f);

        // With one point per pixel the pole must really break up, or the check at twice the scale
        // would prove nothing.
        Assert.True(GapsAt(1) > 10);
        Assert.Equal(0, GapsAt(2));

        // Counts the rows in which no pixel is redder than it is blue, leaving out ten rows at the
        // bottom and ten at the top.
        int GapsAt(float scale)
        {
            GraphicsSettings.RenderScale = scale;
            var picture = Pictures.TakeScreen();
            return Enumerable
                .Range(10, Height - 20)
                .Count(y => !Enumerable.Range(0, Width).Any(x => PixelAt(picture, new(x, y, 0)) is var p && p.R > p.B));
        }
    }

    /// <summary>How deep its panel lies is known at fewer points than the sign is drawn with, in rows and columns of not quite its shape.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, -5)]
    [InlineData(0, 4.5f)]
    public void A_panel_seen_aslant_hides_nothing_of_the_sign_on_it(float atX, float atZ)
    {
        using var window = Offscreen.Open(Width, Height);
        using var run = new Run();
        // The camera stands 8 to the side but only 2.5 in front of the panel's face, so depth
        // changes quickly from one pixel to the next. The three targets move the sign to different
        // parts of the picture.
        var camera = Look(run, new(-8, 1, -3.5f), new(atX, 0, atZ));
        run.Scene.Add("panel").Add<ModelRenderer>(static r => r.Model = Cube);
        // The sign floats only 0.01 before the cube's face at z = -1. Depth that is read too
        // coarsely would let the panel cover it.
        var sign = run.Scene.Add("sign").Add<Canvas>(static c => c.IsInWorld = true);
        (sign.Node.Position, sign.Node.LocalScale) = (new(0, 0, -1.01f), new(0.01f));
        var field = new Node("field", sign.Node).Rect;
        // At a scale of 0.01, 190 comes to 1.9 in the world, slightly less than the face of the
        // cube behind it.
        field.ExtraSize = new(190, 190);
        field.Node.Add<Image>();

        foreach (var scale in (float[])[0.33f, 0.51f, 0.65f, 0.755f, 1, 2])
        {
            GraphicsSettings.RenderScale = scale;
            var picture = Pictures.TakeScreen();
            // Looks at 17 by 17 points from -0.8 to 0.8, which stay clear of the sign's edge. The
            // field is bright in blue and the panel is not, so little blue means that the panel
            // shows through.
            var hidden =
                from x in Enumerable.Range(-8, 17)
                from y in Enumerable.Range(-8, 17)
                where PixelAt(picture, camera.ToScreen(new(x / 10f, y / 10f, -1.01f))).B < 0.6f
                select (x, y);
            // The scale is on both sides only so that a failure tells which one broke.
            Assert.Equal((scale, 0), (scale, hidden.Count()));
        }
    }

    /// <summary>A crown and a flag sway too, but reach over the vehicle from beside it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_plant_lies_down_where_a_vehicle_stands_unless_it_holds_itself_up(bool liesDown)
    {
        using var window = Offscreen.Open(Width, Height);
        using var run = new Run();
        var camera = Look(run, new(0, 3, -12), new(0, 1, 0));
        // Sway is the same in both cases, so LiesDown alone decides the result.
        var leaves = Finish.Of("#C8452F") with { Sway = 0.01f, LiesDown = liesDown };
        var plant = ModelRecipe.Make("test plant", kit => kit.Box(new(0, 1, 0), new(2), leaves));
        run.Scene.Add("plant").Add<ModelRenderer>(r => r.Model = plant);
        var vehicle = run.Scene.Add("vehicle");
        vehicle.Add<PressesPlants>(static p => p.Box = new(new(-2, 0.1f, -3), new(2, 2, 3)));
        vehicle.Rotation = Maths.Yaw(20);

        // The vehicle stands beside the plant, over it, then on the other side. The last place
        // also shows that a pressed plant rises again.
        Assert.Equal([true, !liesDown, true], new[] { 20f, 0, -20 }.Select(IsSeen));

        bool IsSeen(float x)
        {
            vehicle.Position = new(x, 0, 0);
            // The point is on the front face of the plant, at three quarters of its height. The
            // vehicle has no model, so only the plant lying down can take the red away.
            return PixelAt(Pictures.Take(camera, Width, Height), camera.ToScreen(new(0, 1.5f, -1))) is { R: > 0.35f, B: < 0.3f };
        }
    }

    /// <summary>
    /// The opaque box is given either with the prop itself or by an OpaqueBox on the town's node.
    /// Both ways must hide cubes without changing a pixel.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_building_hides_is_left_out_and_nobody_notices(bool hasOwnNode)
    {
        using var window = Offscreen.Open(Width, Height);
        using var run = new Run(withGame: true);
        var camera = Look(run, new(3, 2, -30), new(0, 4, 0));
        // A fixed seed puts the cubes in the same places on each run, some before the house, many
        // behind or beside it.
        var random = new Random(2);
        var cubes = Enumerable
            .Range(0, 300)
            .Select(_ => new Placement(new Vector3(random.Next(-60, 60), random.Next(0, 14), random.Next(-8, 90))))
            .ToArray();
        // Cubes cast no shadow here, so one behind the house cannot alter the picture by a shadow
        // that reaches past the walls.
        foreach (var place in cubes)
            run.Scene.Add("cube").Add<ModelRenderer>(static r => (r.Model, r.CastsShadow) = (Cube, false)).Node.Position = place
                .Matrix
                .Translation;
        var house = ModelRecipe.Make("test house", static kit => kit.Block(default, new(20, 12, 8), Finish.Of("#EBDDC0")));

        var (open, all) = Draw(null);
        var (closed, some) = Draw(new Bounds(new(-10, 0, -4), new(10, 12, 4)));

        // Every byte must match. That alone would also hold if nothing were left out, so the next
        // line asks for at least 20 fewer cubes, yet not for none at all.
        Assert.Equal(open.Pixels, closed.Pixels);
        Assert.InRange(some, 1, all - 20);

        (Picture Picture, int Cubes) Draw(Bounds? opaque)
        {
            var town = run.Scene.Add("town");
            town.Rotation = Maths.Yaw(20);
            PropGroup.Show(town, [(Prop.Plain(house) with { Opaque = hasOwnNode ? null : opaque }, new Placement(default, 20))]);
            if (hasOwnNode && opaque is { } box)
                town.Add<OpaqueBox>(o => o.Box = box);
            // No time passes in this frame, so both pictures show the same moment.
            Run.Frames(1, seconds: 0);
            var picture = Pictures.Take(camera, Width, Height);
            // The town must go before the next call, or two houses would stand in the second
            // picture.
            town.DestroyNow();
            // One entry can stand for many cubes drawn together, so the copies are added up
            // instead of the entries.
            return (picture, Renderer.DrawnMeshes.Where(static m => m.Mesh.Name == Cube.Name).Sum(static m => m.Copies));
        }
    }

    [Fact]
    public void A_thing_throws_its_shadow_away_from_the_sun()
    {
        using var window = Offscreen.Open(Width, Height);
        using var run = new Run();
        var camera = Look(run, new(0, 12, -10), default);
        // This is the way the light travels. From the cube's centre at height 2 it falls 2 and
        // moves 2 along x, so the shadow's middle is at (2, 0, 0), while (-2.5, 0, 0) stays in the
        // sun.
        Daylight.SunDirection = Vector3.Normalize(new(1, -1, 0));
        run.Scene.Add("floor").Add<ModelRenderer>(r => r.Model = Floor);
        run.Scene.Add("cube").Add<ModelRenderer>(r => r.Model = Cube).Node.Position = new(0, 2, 0);

        var picture = Pictures.Take(camera, Width, Height);

        var (shade, sun) = (PixelAt(picture, camera.ToScreen(new(2, 0, 0))), PixelAt(picture, camera.ToScreen(new(-2.5f, 0, 0))));
        Assert.True(shade.R < sun.R * 0.75f, $"{shade} lies in the shadow of {sun}");
    }

    [Fact]
    public void No_dark_field_lies_in_the_valley_for_who_stands_on_a_hill_in_the_morning()
    {
        const float away = 311;
        using var window = Offscreen.Open(Width, Height);
        using var run = new Run();
        var camera = Look(run, new(0, 100, 0), new(away, 0, 0));
        // The sun is low, falling 0.35 for each unit along x. Nothing but the flat valley is in
        // the scene, so any dark patch on it is false.
        Daylight.SunDirection = Vector3.Normalize(new(1, -0.35f, 0));
        run.Scene.Add("valley").Add<ModelRenderer>(r => r.Model = Floor).Node.Position = new(away, 0, 0);

        var picture = Pictures.Take(camera, Width, Height);

        // Both points are on the same floor, whose edge is 50 from its middle. They differ only in
        // how far they lie from the line of sight.
        var (ahead, aside) = (PixelAt(picture, camera.ToScreen(new(away, 0, 0))), PixelAt(picture, camera.ToScreen(new(away, 0, 42))));
        Assert.Equal(aside.R, ahead.R, 0.05f);
    }

    /// <summary>From so far away, the shadow is thrown by a coarser shape than the one that is seen.</summary>
    [Theory]
    [InlineData(1024)]
    [InlineData(2048)]
    public void A_body_without_a_dent_throws_no_shadow_on_itself(int shadowSize)
    {
        const int fine = 4;
        using var window = Offscreen.Open(fine * Width, fine * Height);
        using var run = new Run();
        var camera = Look(run, new(-14, 10, -22), default);
        var body = ModelRecipe.Make(
            "test body",
            static kit => kit.Box(default, new(3, 1, 1.4f), Finish.Of("#F2C230"), 0.08f),
            Baking.Floating
        );
        run.Scene.Add("body").Add<ModelRenderer>(r => r.Model = body);
        GraphicsSettings.ShadowSize = shadowSize;
        // The values turn the light from one side to the other. At 0.05 it nearly runs along the
        // ends of the body, where a small error in depth shows soonest.
        foreach (var aside in (float[])[-1, 0.05f, 0.3f, 1])
        {
            Daylight.SunDirection = Vector3.Normalize(new(aside, -1, 0.6f));
            var (free, shaded) = (RedsWithin(0), RedsWithin(100));
            // A convex body cannot shade itself, so the picture with shadows may be darker than
            // the one without by at most 12 of 255 at any pixel.
            Assert.DoesNotContain(free.Zip(shaded), static p => p.Second < p.First - 12);
        }

        IEnumerable<byte> RedsWithin(float shadowDistance)
        {
            GraphicsSettings.ShadowDistance = shadowDistance;
            // The picture is taken before the method returns and only the filter waits, so a later
            // shadow distance does not reach it. Every fourth byte, from the first on, is red.
            return Pictures.Take(camera, fine * Width, fine * Height).Pixels.Where(static (_, i) => i % 4 == 0);
        }
    }

    [Fact]
    public void Without_a_shadow_too_the_ground_is_dark_below_what_stands_there()
    {
        using var window = Offscreen.Open(Width, Height);
        using var run = new Run();
        var camera = Look(run, new(0, 1.5f, -8), default);
        run.Scene.Add("floor").Add<ModelRenderer>(r => r.Model = Floor);
        var hull = ModelRecipe.Make("test hull", static kit => kit.Block(default, new(3, 1, 3), Finish.Of("#C8452F")));
        var node = run.Scene.Add("hull").Add<ModelRenderer>(r => (r.Model, r.CastsShadow) = (hull, false)).Node;

        // Reads the ground just inside the front edge of the hull, which reaches to z = -1.5. The
        // camera is low enough to see that point below a hull at 0.4.
        float GroundBelow(float height, Quaternion turn)
        {
            node.SetPlace(new(0, height, 0), turn);
            return PixelAt(Pictures.Take(camera, Width, Height), camera.ToScreen(new(0, 0, -1.3f))).R;
        }

        // At height 5 the hull is too far up to matter, which gives the measure for the other
        // cases.
        var free = GroundBelow(5, Quaternion.Identity);
        Assert.InRange(GroundBelow(0.4f, Quaternion.Identity), 0, free * 0.6f);
        // A block stands on its origin. Turned over, it hangs below it, so 1.4 with a height of 1
        // leaves the same gap of 0.4.
        Assert.InRange(GroundBelow(1.4f, Maths.FromAngles(0, 0, 180)), 0, free * 0.6f);
        // A hull shrunk to nothing must not darken the ground. The scale is set back afterwards,
        // or the next case would pass for the wrong reason.
        node.LocalScale = Vector3.Zero;
        Assert.InRange(GroundBelow(0.4f, Quaternion.Identity), free * 0.98f, free * 1.02f);
        node.LocalScale = Vector3.One;
        // The shape and place are those of the hull and only the baking differs, so
        // Baking.Floating is what keeps the ground light.
        node.Get<ModelRenderer>()!.Model = ModelRecipe.Make(
            "test beam",
            static kit => kit.Block(default, new(3, 1, 3), Finish.Of("#C8452F")),
            Baking.Floating
        );
        Assert.InRange(GroundBelow(0.4f, Quaternion.Identity), free * 0.98f, free * 1.02f);
        // A mast on its slab keeps no light from the ground between its wires.
        node.Get<ModelRenderer>()!.Model = RigStageModels.Torch;
        Assert.InRange(GroundBelow(0, Quaternion.Identity), free * 0.98f, free * 1.02f);
    }

    [Fact]
    public void A_lamp_shines_into_the_dark_below_a_vehicle_without_a_rim()
    {
        using var window = Offscreen.Open(Width, Height);
        using var run = new Run();
        var camera = Look(run, new(0, 1.5f, -8), default);
        run.Scene.Add("floor").Add<ModelRenderer>(r => r.Model = Floor);
        var hull = ModelRecipe.Make("test hull", static kit => kit.Block(default, new(3, 1, 3), Finish.Of("#C8452F")));
        run.Scene.Add("hull").Add<ModelRenderer>(r => (r.Model, r.CastsShadow) = (hull, false)).Node.Position = new(0, 0.4f, 0);
        var lamp = run.Scene.Add("lamp").Add<LensFlare>(static flare => flare.Scale = 1);
        lamp.Node.Position = new(0, 0.5f, -1.6f);

        // Taken before the lamp gets its intensity. Subtracting this picture leaves the lamp's
        // light alone, whatever the hull and the ground look like.
        var dark = Pictures.Take(camera, Width, Height);
        lamp.Intensity = 1;
        var lit = Pictures.Take(camera, Width, Height);

        var centre = camera.ToScreen(lamp.Node.Position);
        // One world unit to the camera's right, measured in pixels at the lamp's distance. A share
        // of 1 is therefore one unit from the lamp.
        var radius = camera.ToScreen(lamp.Node.Position + camera.Node.Right).X - centre.X;
        float LightAt(float share, float angle)
        {
            var place = centre + new Vector3(share * radius * MathF.Cos(angle), share * radius * MathF.Sin(angle), 0);
            return PixelAt(lit, place).R - PixelAt(dark, place).R;
        }
        Assert.True(LightAt(0, 0) > 0.1f);
        // Goes round the lamp in 63 directions, from 0.86 to about 1.2 units out. The light must
        // have faded almost to nothing there, as a step in brightness would draw a visible ring.
        for (var angle = 0f; angle < MathF.Tau; angle += 0.1f)
        for (var share = 0.86f; share < 1.2f; share += 0.02f)
            Assert.InRange(LightAt(share, angle), -0.02f, 0.06f);
    }

    [Fact]
    public void Paint_reaches_one_renderer_alone()
    {
        using var window = Offscreen.Open(Width, Height);
        using var run = new Run();
        var camera = Look(run, new(0, 0, -10), default);
        // One white model serves three renderers, so a colour that leaked into the model or a
        // shared material would show on a neighbour.
        var painted = ModelRecipe.Make(
            "test body",
            static kit => kit.Box(default, new(2), Finish.Of("#FFFFFF") with { Paint = 1 }),
            Baking.Floating
        );
        Node Add(float x, Action<ModelRenderer> configure)
        {
            var renderer = run.Scene.Add("body").Add<ModelRenderer>(r => r.Model = painted);
            configure(renderer);
            renderer.Node.Position = new(x, 0, 0);
            return renderer.Node;
        }
        var plain = Add(-3, _ => { });
        var red = Add(0, r => r.Paint = new(0.9f, 0.1f, 0.1f));
        // Reaches the paint by the material's own value names instead of through Paint.
        // Material.Body may be shared, but OwnValues belong to this renderer.
        var blue = Add(
            3,
            r =>
            {
                r.Material = Material.Body;
                r.OwnValues.Set("_VehiclePaintColor", new Color(0.1f, 0.1f, 0.9f));
                r.OwnValues.Set("_VehiclePaintBlend", 1);
            }
        );

        var picture = Pictures.Take(camera, Width, Height);

        // The light may tint white a little, so red and blue need only be close to each other.
        Assert.True(
            PixelAt(picture, camera.ToScreen(plain.Position)) is var white && MathF.Abs(white.R - white.B) < 0.25f,
            $"{white} is white"
        );
        Assert.True(PixelAt(picture, camera.ToScreen(red.Position)) is { R: > 0.3f, B: < 0.25f });
        Assert.True(PixelAt(picture, camera.ToScreen(blue.Position)) is { B: > 0.3f, R: < 0.25f });
    }

    /// <summary>
    /// One camera is in front of the line and the other behind it at an angle. A ribbon with a
    /// fixed direction or a single visible side could fail from one of them.
    /// </summary>
    [Theory]
    [InlineData(0, -8)]
    [InlineData(5, 6)]
    public void A_line_faces_the_camera_from_every_side(float x, float z)
    {
        using var window = Offscreen.Open(Width, Height);
        using var run = new Run();
        var camera = Look(run, new(x, 1, z), default);
        run.Scene.Add("rope")
            .Add<LineRenderer>(l =>
            {
                (l.Width, l.Color) = (0.6f, new(1, 0, 0));
                // The middle of the line is the origin, which is where the camera looks and where
                // the pixel is read.
                l.Set(new(-2, -1, 0), new(2, 1, 0));
            });
        Assert.True(PixelAt(Pictures.Take(camera, Width, Height), camera.ToScreen(default)) is { R: > 0.7f, B: < 0.2f });
    }

    [Fact]
    public void A_picture_of_a_model_fills_its_frame_on_a_clear_ground()
    {
        using var window = Offscreen.Open(Width, Height);
        var picture = Pictures.Take(Cube, new(64, 48));
        // Collects the pixels whose alpha is above one half. Dividing such an index by the width
        // of 64 gives its row.
        var covered = Enumerable.Range(0, 64 * 48).Where(i => picture.Pixels[(i * 4) + 3] > 127).ToArray();
        // The difference between the last and first row is one less than their number, so 42 to 46
        // means 43 to 47 of the 48 rows.
        Assert.InRange(covered.Max(i => i / 64) - covered.Min(i => i / 64), 42, 46);
        Assert.Equal(0, picture.Pixels[3]);
    }

    [Fact]
    public void A_steady_frame_makes_no_garbage()
    {
        using var window = Offscreen.Open(Width, Height);
        using var run = new Run(withGame: true);
        Look(run, new(0, 5, -20), default);
        var random = new Random(1);
        PropGroup.Show(
            run.Scene.Add("crowd"),
            Enumerable.Range(0, 500).Select(_ => (Prop.Plain(Cube), new Placement(new Vector3(random.Next(-90, 90), 0, random.Next(90)))))
        );
        run.Scene.Add("floor").Add<ModelRenderer>(r => (r.Model, r.Material) = (Floor, Material.Ground));
        run.Scene.Add("smoke").Add<ParticleEmitter>();
        run.Scene.Add("lamp").Add<LampSource>();
        Daylight.SetHour(22);
        // The first 60 frames may allocate while things are set up and are not counted.
        for (var i = 0; i < 60; i++)
        {
            Run.Frames(1);
            window.Draw();
        }

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 20; i++)
            window.Draw();
        // The limit of 200 bytes is for all 20 draws together and for this thread only. Run.Frames
        // is left out of the loop, so the cost of game steps is not measured.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200);
    }
}
