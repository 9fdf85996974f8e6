/*
 * Adds the scenery that moves by itself: chimney smoke, turbine rotors, farm pumps, crane hoists
 * and gulls. Join hangs everything under one "Life" node, going through the helpers once, or once
 * per matching landmark for the rotors. The code here only places nodes and sets the starting
 * values of their components; it keeps no references, and the motion itself is left to those
 * components.
 */
namespace Quarnby.Content;

/// <summary>What moves without anybody's doing: smoke, wheels in the wind, cranes and birds. Nobody misses it where nothing is drawn.</summary>
internal static class Life
{
    [JoinsGame]
    public static void Join(Scene scene)
    {
        // The check comes before scene.Add, so a scene that draws nothing doesn't even get an
        // empty "Life" node.
        if (!GraphicsSettings.CanDraw)
            return;
        var life = scene.Add("Life");
        AddSmoke(life, Refinery.ChimneyTop);
        // Landmarks are picked by the start of their id, case included, so a new one named
        // "turbine..." gets a rotor without a change here. Its x coordinate goes in a second time
        // as the dice.
        foreach (var landmark in WorldMap.Plan.Landmarks)
            if (landmark.Id.StartsWith("turbine", StringComparison.Ordinal))
                AddRotor(life, Land.On(landmark.Position.X, landmark.Position.Y), landmark.Position.X);
        AddFarms(life);
        foreach (var (number, foot) in Port.Cranes.Index())
            new Node("Hoist", life) { Position = foot }.Add<CraneHoist>(hoist => hoist.Number = number);
        foreach (
            var (x, height, z, radius) in (ReadOnlySpan<(float, float, float, float)>)
                [(735, 34, 700, 30), (868, 30, 862, 24), (1010, 24, 560, 26), (560, 26, 420, 24), (150, 22, 780, 24)]
        )
        {
            var gulls = new Node("Gulls", life) { Position = new(x, height, z) };
            gulls.Add<Gulls>(g => g.Radius = radius);
        }
    }

    private static void AddSmoke(Node life, Vector3 top) =>
        new Node("Smoke", life) { Position = top }.Add<ParticleEmitter>(static smoke =>
        {
            (smoke.Rate, smoke.Life, smoke.Most) = (2.2f, 16, 48);
            (smoke.Size, smoke.Growth, smoke.Width) = (4, 4.5f, 0.6f);
            smoke.Speed = 3.4f;
            smoke.Spread = 8;
            smoke.Drag = 0.12f;
            smoke.Gravity = -0.004f;
            smoke.Drift = 2.6f;
            smoke.Color = new(0.93f, 0.92f, 0.9f, 0.5f);
        });

    private static void AddFarms(Node life)
    {
        foreach (var (place, heading) in Countryside.Wells)
        {
            var jack = PumpJackModel.MakeTemplate().Copy(life);
            jack.SetPlace(Land.On(place.X, place.Y), Maths.Yaw(heading));
            // Its base stands among the props.
            jack.Get<ModelRenderer>()!.IsEnabled = false;
            jack.Get<PumpJack>()!.CrankAngle = 150;
            foreach (var part in jack.Children)
                part.Layer = Layers.Named("PropsMedium");
        }
        var pump = new Node("WindPump", life);
        pump.SetPlace(Land.On(Countryside.WindPump.Place.X, Countryside.WindPump.Place.Y), Maths.Yaw(Countryside.WindPump.Heading));
        // The wheel hangs under the pump, so the hub offset turns with the pump's heading.
        var wheel = new Node("Wheel", pump) { LocalPosition = CountryProps.WindHub };
        wheel.Add<ModelRenderer>(static r => r.Model = CountryProps.WindWheel);
        wheel.Add<RotateByZ>(static r => r.rotationSpeed = 72);
    }

    private static void AddRotor(Node life, Vector3 foot, float dice)
    {
        var rotor = new Node("Rotor", life) { Layer = Layers.Named("Buildings") };
        rotor.SetPlace(foot + LandmarkProps.Hub, Quaternion.Identity);
        var blades = new Node("Blades", rotor) { Layer = rotor.Layer };
        blades.Add<ModelRenderer>(static r => r.Model = LandmarkProps.Rotor);
        // The remainder spreads the speeds by place, the same in each run: x = 100.5 leaves 1.5,
        // which gives 54 + 9 = 63. For x from zero up the speed lies from 54 to just under 72.
        blades.Add<RotateByZ>(r => r.rotationSpeed = 54 + (dice % 3 * 6));
    }
}
