/*
 * Describes the four production machines and puts their moving parts into a factory node. The
 * Build methods draw what stands still, and Props pairs each with its solids in the order of
 * MiniFactoryLine. AddTo mounts the separately modelled parts, with InBay turning a place within a
 * machine into one within the factory, and hands hammer, sparks and wheels to a FactoryMachinery.
 * That component sits on the node AddTo returns, which starts inactive, so activating the node
 * sets everything going.
 */
using static Quarnby.Content.FactoryModels;

namespace Quarnby.Content;

/// <summary>One machine for each line: hearth and hammer, saw bench, vats, mixer. Their moving parts turn about their own y axis.</summary>
internal static class FactoryMachines
{
    public static readonly Vector3 ChimneyTop = new(-24.6f, 14, -7);

    /// <summary>
    /// Places within a machine's own space, used by AddTo for the moving parts. BuildForge reads
    /// AnvilAt too: its glowing bar ends at 0.88 + 0.07 = 0.95, just where the hammer's underside
    /// comes to rest. Change the height here and the three blocks of the anvil must follow.
    /// </summary>
    private static readonly Vector3 AnvilAt = new(0, 0.95f, 0.8f),
        BladeAt = new(0, 0.95f, 0.6f),
        DrumAt = new(0, 1.9f, 0);
    /// <summary>
    /// The x of each vat, read by both BuildVats and AddTo, so tub and paddle stay together. Static
    /// fields are set in textual order, so this and Embers must stay above Props, whose builders
    /// need them.
    /// </summary>
    private static readonly float[] Vats = [-3.2f, 0];
    private static readonly Finish Embers = (Finish.Of("#FF7A1E") with { Glow = 1 }).Flat;

    /// <summary>By <see cref="MiniFactoryLine"/>.</summary>
    public static readonly Prop[] Props =
    [
        Machine(
            "factory forge",
            BuildForge,
            Prop.Standing(-3.6f, -2.4f, 3.2f, 4, 2.6f),
            Prop.Standing(0, 0.4f, 1.8f, 3.4f, 1.8f),
            Prop.Standing(3.6f, -2.95f, 3, 0.75f, 1.15f)
        ),
        Machine("factory saw bench", BuildSawBench, Prop.Standing(0, 0.6f, 5, 1, 1.3f), Prop.Standing(-1, -3, 4, 1.3f, 1.4f)),
        Machine("factory vats", BuildVats, Prop.Standing(-1.6f, 0, 5.8f, 2, 2.6f), Prop.Standing(3.4f, -2.5f, 1.6f, 5, 1.6f)),
        Machine("factory mixer", BuildMixer, Prop.Standing(0, 0, 5.4f, 3, 2.4f)),
    ];

    private static readonly Model Hammer = Part(
            "factory hammer",
            static kit =>
            {
                kit.Block(default, new(0.5f, 0.5f, 0.5f), Palette.Steel, 0.04f);
                kit.Cylinder(new(0, 0.5f, 0), new(0, 1.6f, 0), 0.1f, Palette.Chrome, 8);
            }
        ),
        Blade = Part(
            "factory saw blade",
            static kit =>
            {
                // Modelled lying flat, since FactoryMachinery turns parts about y; AddTo stands it
                // up with a pitch of 90. The teeth reach 0.62 from the axle, so at 0.95 the blade
                // rises to 1.57 over a bench top at 0.93.
                kit.Cylinder(new(0, -0.01f, 0), new(0, 0.01f, 0), 0.55f, Palette.Chrome, 18, 0);
                foreach (var _ in kit.Round(14))
                    kit.Box(new(0.56f, 0, 0), new(0.12f, 0.025f, 0.1f), Palette.DarkSteel, 0);
            }
        ),
        Paddle = Part(
            "factory paddle",
            static kit =>
            {
                kit.Cylinder(default, new(0, 1.1f, 0), 0.06f, Palette.Chrome, 8);
                foreach (var _ in kit.Round(3))
                    kit.Box(new(0.5f, 0.25f, 0), new(1, 0.4f, 0.05f), Palette.Yellow, 0);
            }
        ),
        Drum = Part(
            "factory drum",
            static kit =>
            {
                kit.Lathe(Palette.Orange, 16, (0, -2), (0.6f, -2), (1.1f, -1.1f), (1.1f, 1.1f), (0.6f, 2), (0, 2));
                foreach (var _ in kit.Round(5))
                    kit.Box(new(1.1f, 0, 0), new(0.12f, 2.1f, 0.22f), Palette.White);
            }
        ),
        Fan = Part(
            "factory fan",
            static kit =>
            {
                kit.Cylinder(new(0, -0.06f, 0), new(0, 0.06f, 0), 0.12f, Palette.DarkSteel, 8);
                foreach (var _ in kit.Round(4))
                    kit.Box(new(0.32f, 0, 0), new(0.5f, 0.03f, 0.2f), Palette.Chrome, 0);
            }
        ),
        Beacon = Part("factory beacon", static kit => kit.Ball(default, 0.18f, (Finish.Of("#5CFF8A") with { Glow = 1 }).Flat));

    /// <summary>Adds the moving parts, and answers the node that makes them work.</summary>
    public static Node AddTo(Node factory)
    {
        // Sparks, sawdust, beacons and smoke are children of this node and go with it when it is
        // inactive. The machine parts are mounted on the factory instead, so they remain in view,
        // standing still.
        var working = new Node("WorkingFx", factory) { IsActive = false };
        working.Add<FactoryMachinery>(machinery =>
        {
            machinery.hammer = Mount(factory, Hammer, InBay(MiniFactoryLine.Forge, AnvilAt));
            // Rate 0 means no steady stream: FactoryMachinery emits 14 sparks at each blow. They
            // live 0.7 seconds and a stroke takes 0.9, so one burst is gone before the next.
            machinery.sparks = Spray(working, InBay(MiniFactoryLine.Forge, AnvilAt), new(1, 0.65f, 0.2f), rate: 0);
            machinery.sparks.IsBright = true;
            machinery.wheels.Add((Mount(factory, Blade, InBay(MiniFactoryLine.Joinery, BladeAt), pitch: 90), 620));
            // The drum is modelled upright, 4 long; the roll of 90 lays it along x between the
            // stands of BuildMixer. At 70 degrees a second a turn takes about five seconds.
            machinery.wheels.Add((Mount(factory, Drum, InBay(MiniFactoryLine.Asphalt, DrumAt), roll: 90), 70));
            foreach (var x in Vats)
                machinery.wheels.Add((Mount(factory, Paddle, InBay(MiniFactoryLine.Chem, new(x, 1.7f, 0))), 120));
            foreach (var x in (float[])[-14, 0, 14])
                machinery.wheels.Add((Mount(factory, Fan, new(x, 5.25f, 0.45f), pitch: 90), 300));
        });
        Spray(working, InBay(MiniFactoryLine.Joinery, BladeAt + new Vector3(0.5f, 0.2f, 0)), Color.Hex("#E6C78F"), rate: 30);
        // Takes x from the last point of the way in and the first of the way out; height and z are
        // replaced by fixed ones.
        foreach (var mouth in (Vector3[])[InLane[^1], OutLane[0]])
            Mount(working, Beacon, mouth with { Y = 2.3f, Z = 1 });
        new Node("Smoke", working) { LocalPosition = ChimneyTop }.Add<ParticleEmitter>(static smoke =>
        {
            (smoke.Rate, smoke.Life, smoke.Most) = (3, 6, 24);
            (smoke.Size, smoke.Speed, smoke.Drag) = (1.3f, 2.2f, 0.15f);
        });
        return working;
    }

    /// <summary>
    /// The bay gives x and MachinesZ gives z, while y is kept. The parts meet their machine only if
    /// its Prop is placed at this same point.
    /// </summary>
    private static Vector3 InBay(MiniFactoryLine line, Vector3 at) => at + new Vector3(BayMiddle((int)line), 0, MachinesZ);

    /// <summary>
    /// Two nodes, because FactoryMachinery overwrites the hammer's LocalPosition and turns the
    /// wheels' LocalRotation. The outer node holds place and tilt, and the inner one, which is
    /// returned, is free to move about its own origin. Returning the outer node would throw the
    /// hammer out of its bay.
    /// </summary>
    private static Node Mount(Node parent, Model model, Vector3 at, float pitch = 0, float roll = 0)
    {
        var mount = new Node("Mount", parent) { LocalPosition = at, LocalRotation = Maths.FromAngles(pitch, 0, roll) };
        var part = new Node(model.Name, mount) { Layer = Layers.Named("PropsSmall") };
        part.Add<ModelRenderer>(r => r.Model = model);
        return part;
    }

    /// <summary>
    /// The particles alive at once settle near rate times life: sawdust at 30 a second for 0.7
    /// seconds gives 21, below the limit of 40.
    /// </summary>
    private static ParticleEmitter Spray(Node parent, Vector3 at, Color color, float rate) =>
        new Node("Spray", parent) { LocalPosition = at }.Add<ParticleEmitter>(spray =>
        {
            (spray.Color, spray.Rate, spray.Life) = (color, rate, 0.7f);
            (spray.Size, spray.Growth, spray.Most) = (0.08f, 0.6f, 40);
            (spray.Speed, spray.Spread, spray.Gravity) = (3.4f, 65, 0.8f);
        });

    private static Model Part(string name, Action<ModelKit> build) => ModelRecipe.Make(name, build, Baking.Floating);

    private static Prop Machine(string name, Action<ModelKit> build, params Bounds[] solids) =>
        new(ModelRecipe.Make(name, build), solids)
        {
            Light = LampLight.Street with { Position = new(0, HallHeight - 0.5f, 2), Height = HallHeight, Radius = 13, Halo = 0 },
        };

    private static void BuildForge(ModelKit kit)
    {
        kit.Block(new(-3.6f, 0, -2.4f), new(3.2f, 2.3f, 2.6f), Brick, 0.06f);
        kit.Tapered(new(-3.6f, 3, -2.4f), new(3.3f, 1.4f, 2.7f), new(0.45f), Palette.DarkSteel, topShift: new(0, -0.5f));
        kit.Box(new(-3.6f, 1.3f, -1.1f), new(2.1f, 1.2f, 0.08f), Palette.DarkSteel);
        kit.Box(new(-3.6f, 1.25f, -1.06f), new(1.7f, 0.8f, 0.06f), Embers, 0);
        kit.Block(AnvilAt with { Y = 0 }, new(0.8f, 0.6f, 0.8f), Palette.DarkSteel, 0.06f);
        kit.Block(AnvilAt with { Y = 0.6f }, new(1.2f, 0.28f, 0.55f), Palette.Steel, 0.05f);
        kit.Block(AnvilAt with { Y = 0.88f }, new(0.9f, 0.07f, 0.16f), Embers, 0);
        kit.Block(new(0, 0, -0.2f), new(1.1f, 3.2f, 0.7f), Palette.Red, 0.08f);
        // Hides the hammer's rod. The rod ends at 0.95 + 1.6 = 2.55 when down and at 3.25 when
        // lifted by 0.7, both inside this block from 2.3 to 3.4, and the lifted head stops at 2.15
        // beneath it.
        kit.Block(new(0, 2.3f, 0.6f), new(0.9f, 1.1f, 1.2f), Palette.Red, 0.1f);
        foreach (var _ in kit.Row(3, new(0, 0.24f, 0)))
        foreach (var bar in kit.Row(4, new(0, 0, 0.3f)))
            kit.Block(new(3.6f, 0.05f, -3.4f), new(3 - (bar % 2 * 0.3f), 0.2f, 0.22f), Palette.Steel);
    }

    private static void BuildSawBench(ModelKit kit)
    {
        kit.Box(new(0, 0.86f, 0.6f), new(5, 0.14f, 1.3f), Palette.Steel);
        kit.Block(new(0, 0, 0.6f), new(1.5f, 0.8f, 1.1f), Palette.Teal, 0.05f);
        foreach (var _ in kit.BothSides())
            kit.Block(new(2.2f, 0, 0.6f), new(0.14f, 0.8f, 1.1f), Palette.Teal);
        // The board ends at x -0.3, past the blade's edge at -0.62, so the saw looks to be in the
        // cut.
        kit.Block(new(-1.4f, 0.93f, 0.6f), new(2.2f, 0.1f, 0.5f), Palette.Wood);
        // Eighteen planks, each shifted by 0, 0.1 or 0.2 so that the ends look uneven: layer 1,
        // plank 1 gives 2 % 3 * 0.1 = 0.2.
        foreach (var layer in kit.Row(6, new(0, 0.2f, 0)))
        foreach (var plank in kit.Row(3, new(0, 0, 0.45f)))
            kit.Block(new(-1 + ((layer + plank) % 3 * 0.1f), 0.08f, -3.45f), new(3.8f, 0.15f, 0.4f), Palette.Wood);
    }

    private static void BuildVats(ModelKit kit)
    {
        // Zip stops at the shorter list, so a third vat needs a third colour here; without one
        // AddTo would still hang a paddle, but no tub would be drawn.
        foreach (var (x, brew) in Vats.Zip((string[])["#7FBF5A", "#D9A441"]))
        {
            kit.Cylinder(new(x, 0, 0), new(x, 1.7f, 0), 1.25f, Palette.Blue, 18, 0.05f);
            kit.Cylinder(new(x, 1.6f, 0), new(x, 1.74f, 0), 1.32f, Palette.Chrome, 18);
            kit.Cylinder(new(x, 1.7f, 0), new(x, 1.76f, 0), 1.15f, Finish.Of(brew, 0.9f), 18, 0);
            kit.Block(new(x, 2.9f, 0), new(0.5f, 0.5f, 0.5f), Palette.DarkSteel, 0.06f);
            kit.Tube(Palette.Steel, 0.09f, 8, new(x, 0.6f, -1.2f), new(x, 0.6f, -2.5f), new(3.4f, 0.6f, -2.5f));
        }
        kit.Box(new(-1.6f, 2.82f, 0), new(6.2f, 0.16f, 0.24f), Palette.Yellow);
        foreach (var x in (float[])[-4.65f, 1.45f])
            kit.Block(new(x, 0, 0), new(0.16f, 2.8f, 0.2f), Palette.Yellow);
        kit.Cylinder(new(3.4f, 0, -2.5f), new(3.4f, 4.2f, -2.5f), 0.8f, Palette.White, 14, 0.25f);
        kit.Cylinder(new(3.4f, 4.2f, -2.5f), new(3.4f, HallHeight, -2.5f), 0.14f, Palette.Steel, 8);
    }

    private static void BuildMixer(ModelKit kit)
    {
        kit.Block(default, new(5.4f, 0.3f, 2.2f), Palette.DarkSteel, 0.04f);
        foreach (var _ in kit.BothSides())
            kit.Tapered(new(2.2f, 1.3f, 0), new(0.4f, 2, 1.8f), new(1, 0.45f), Palette.Steel);
        // Centred at 3 and 1.3 high, the hopper ends at 2.35, just above the stand, whose top is
        // at 2.3.
        kit.Tapered(new(-2.3f, 3, 0), new(0.5f, 1.3f, 0.5f), new(3), Palette.Yellow);
        kit.Block(new(2.7f, 1.5f, 0), new(0.7f, 0.8f, 0.8f), Palette.Teal, 0.08f);
    }
}
