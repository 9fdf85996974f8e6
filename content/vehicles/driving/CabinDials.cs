/*
 * Builds a pod with two dials into a vehicle's cabin and hands their needles to
 * Veltra_Visual_Dashboard, which is given a rest rotation and a number of degrees per unit for
 * each. AddTo works out from the driver's eyes and the steering wheel where the pod must sit to be
 * seen above the rim, then adds one needle per dial. The pod and needle models are static and
 * shared by the vehicles, so whatever differs between vehicles has to go into the nodes or the
 * dial settings.
 */
namespace Quarnby.Content;

/// <summary>The two dials behind the steering wheel: revolutions at the left, speed at the right.</summary>
internal static class CabinDials
{
    private const float Radius = 0.042f,
        Apart = 0.058f,
        Sweep = 240;
    /// <summary>
    /// Both ends count: nine marks leave eight steps of 240 / 8 = 30 degrees.
    /// </summary>
    private const int Marks = 9;

    /// <summary>Metres beyond the wheel, and degrees below its upper rim as the driver sees it.</summary>
    private const float BeyondWheel = 0.22f,
        BelowRim = 6.5f;

    private static readonly Finish Figures = Palette.White.Flat with { Glow = 1 };
    private static readonly Model Pod = ModelRecipe.Make("cabin-dials", BuildPod, Baking.Floating with { Reach = 0.05f });
    private static readonly Model Needle = ModelRecipe.Make("cabin-needle", BuildNeedle, Baking.Floating with { Reach = 0.01f });

    /// <summary>
    /// The vehicle must already have its "Addons" node and an engine among its children, which may
    /// still be inactive.
    /// </summary>
    public static void AddTo(Node vehicle, VehicleModel model, VehicleSetup setup)
    {
        var ahead = model.SteeringWheelAt.Z + BeyondWheel - model.Eyes.Z;
        var below = DegreesDownToRim(model) + BelowRim;
        // The pod lies on the line of sight that runs below degrees downward: 0.8 ahead at 20
        // degrees puts it 0.8 * tan(20°) = 0.29 under the eyes. The same angle tilts it, so its
        // face stays square to that line.
        var pod = new Node("Dashboard", vehicle.Find("Addons")!)
        {
            LocalPosition = model.Eyes + new Vector3(0, -ahead * MathF.Tan(below * Maths.ToRadians), ahead),
            LocalRotation = Maths.FromAngles(below, 0, 0),
        };
        pod.Add<ModelRenderer>(static r => (r.Model, r.CastsShadow) = (Pod, false));
        var mostRevolutions = vehicle.GetInChildren<Veltra_Engine>(evenInactive: true)!.maxEngineRPM;
        // With a tenth to spare, top speed stands at about 218 of the 240 degrees.
        var (revolutions, speed) = (AddNeedle(pod, -Apart, mostRevolutions), AddNeedle(pod, Apart, setup.TopSpeed * 1.1f));
        pod.Add<Veltra_Visual_Dashboard>(d => (d.rPMDial, d.speedDial) = (revolutions, speed));
    }

    private static float DegreesDownToRim(VehicleModel model)
    {
        // The rim's highest point leans with the wheel, so the upward radius is tilted before it
        // is added to the hub. A rim 0.2 below the eyes and 0.6 ahead gives 18.4 degrees; one
        // above the eyes gives a negative angle.
        var upward = Vector3.Transform(Vector3.UnitY, Maths.FromAngles(model.SteeringWheelTilt, 0, 0));
        var toRim = model.SteeringWheelAt + (upward * model.SteeringWheel.Radius) - model.Eyes;
        return MathF.Atan2(-toRim.Y, toRim.Z) * Maths.ToDegrees;
    }

    private static Veltra_Visual_Dashboard.Dial AddNeedle(Node pod, float x, float most)
    {
        var atRest = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Sweep / 2 * Maths.ToRadians);
        var needle = new Node("Needle", pod) { LocalPosition = new(x, 0, -0.012f), LocalRotation = atRest };
        needle.Add<ModelRenderer>(static r => (r.Model, r.CastsShadow) = (Needle, false));
        // Degrees per unit: with most = 6000 it is 0.04, so 3000 turns the needle 120 degrees,
        // half the sweep. A most of zero would leave no usable multiplier.
        return new()
        {
            dial = needle,
            dialOrgRotation = atRest,
            multiplier = Sweep / most,
        };
    }

    private static void BuildPod(ModelKit kit)
    {
        kit.Box(new(0, -0.045f, 0.03f), new(0.26f, 0.2f, 0.06f), Palette.Plastic, 0.02f);
        // The box's front is at z = 0 and the driver looks along +z, so ring, face, marks and
        // needle each lie a little further into the negative to stay visible.
        foreach (var _ in kit.BothSides())
        {
            kit.Cylinder(new(Apart, 0, 0), new(Apart, 0, -0.004f), Radius + 0.006f, Palette.Chrome, 20);
            kit.Cylinder(new(Apart, 0, 0), new(Apart, 0, -0.006f), Radius, Palette.Rubber.Flat, 20);
            for (var i = 0; i < Marks; i++)
                using (kit.At(Apart, 0, -0.007f, roll: (Sweep * i / (Marks - 1)) - (Sweep / 2)))
                    kit.Box(new(0, Radius * 0.82f, 0), new(0.004f, 0.013f, 0.002f), Figures, 0);
        }
    }

    /// <summary>
    /// Reaches from 0.15 of the radius behind the axis to 0.85 before it, so the tip runs over the
    /// marks.
    /// </summary>
    private static void BuildNeedle(ModelKit kit) => kit.Box(new(0, Radius * 0.35f, 0), new(0.005f, Radius, 0.003f), Palette.Warning, 0);
}
