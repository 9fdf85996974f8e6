/*
 * Fills an empty scene with land, walls, barrels and cars, lets it come to rest and then samples
 * 800 steps with the cars driving. Place sets each thing on the land's height, so the grid has to
 * be made first. The loop is stepped by hand, which gives each frame the same 0.02 seconds.
 */
namespace Quarnby.Bench;

/// <summary>What a physics step costs in a busy world: 60 cars on hilly land with 5,000 walls and 1,000 barrels at rest.</summary>
internal static class PhysicsBench
{
    private const int Cars = 60,
        Walls = 5000,
        Barrels = 1000;

    public static void Step()
    {
        GameLoop.Start("", [], steppedByHand: true);
        var scene = Scenes.OpenEmpty("Bench");
        var grid = MakeLand();
        scene.Add("land").Add<TerrainCollider>(t => t.Grid = grid);
        // Walls stand in 50 rows of 100, from x = -990 to -99 and from z = -900 to 864.
        for (var i = 0; i < Walls; i++)
            Place(scene, grid, "wall", i % 100 * 9 - 990, i / 100 * 36 - 900).Add<BoxCollider>(b => b.Size = new(4, 6, 0.3f));
        // Barrels stand 2 apart in 25 rows of 40, beyond the cars at z = 800 to 848.
        for (var i = 0; i < Barrels; i++)
        {
            var barrel = Place(scene, grid, "barrel", i % 40 * 2 - 40, i / 40 * 2 + 800);
            barrel.Add<BoxCollider>(b => b.Size = new(0.58f, 0.88f, 0.58f));
            barrel.Add<Body>(b => (b.Mass, b.AngularDamping) = (25, 3));
        }
        // ToArray makes the cars now; left lazy, they would be missing from the steps below.
        var cars = Enumerable
            .Range(0, Cars)
            .Select(i => MakeCar(Place(scene, grid, "car", i % 10 * 60 + 100, i / 10 * 80 - 200)))
            .ToArray();
        // Twenty seconds in which everything drops onto the land and settles, so that falling
        // isn't measured.
        for (var i = 0; i < 1000; i++)
            GameLoop.RunFrame(0.02);

        var samples = new Samples();
        var garbage = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 800; i++)
        {
            // All four wheels are driven and steered alike, and set anew before each step.
            foreach (var wheels in cars)
            foreach (var wheel in wheels)
                (wheel.MotorTorque, wheel.SteerAngle) = (150, 8);
            samples.Measure("step", static () => GameLoop.RunFrame(0.02));
        }
        samples.Print();
        Console.WriteLine($"garbage a step: {(GC.GetAllocatedBytesForCurrentThread() - garbage) / 800} bytes");
        GameLoop.End();
    }

    private static HeightGrid MakeLand()
    {
        const int size = 500;
        var heights = new float[size * size];
        // The remainder is the column and the quotient the row, so i = 1007 is column 7 of row 2.
        // Heights stay between -2 and 2.
        for (var i = 0; i < heights.Length; i++)
            heights[i] = MathF.Sin(i % size * 0.1f) + MathF.Cos(i / size * 0.13f);
        return new(new(-1000, -1000), 4, size, size, heights);
    }

    private static Node Place(Scene scene, HeightGrid grid, string name, float x, float z)
    {
        var node = scene.Add(name);
        // Starts 0.5 above the land, so that nothing with a body begins inside it.
        node.Position = new(x, grid.HeightAt(x, z) + 0.5f, z);
        return node;
    }

    /// <summary>
    /// Builds a car on a node already in its place and returns its wheels, the pair at z = 1.35
    /// first. The box reaches from 0.4 to 1.4 above the node, and the centre of mass lies low in
    /// it, at 0.5.
    /// </summary>
    private static List<WheelCollider> MakeCar(Node node)
    {
        node.Add<BoxCollider>(b =>
        {
            b.Size = new(1.8f, 1, 4.2f);
            b.Centre = new(0, 0.9f, 0);
        });
        node.Add<Body>(b =>
        {
            b.Mass = 1500;
            b.CentreOfMass = new(0, 0.5f, 0);
        });
        var wheels = new List<WheelCollider>();
        foreach (var z in (float[])[1.35f, -1.35f])
        foreach (var x in (float[])[-0.78f, 0.78f])
            wheels.Add(new Node("wheel", node) { LocalPosition = new(x, 0.45f, z) }.Add<WheelCollider>(w => w.Mass = 60));
        return wheels;
    }
}
