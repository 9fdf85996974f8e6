namespace Quarnby.Tests;

/// <summary>A plain car or truck on the engine's wheels, without the game's drivetrain.</summary>
public sealed class TestVehicle
{
    public Body Body { get; }
    public List<WheelCollider> Wheels { get; } = [];
    public Node Node => Body.Node;
    public float Speed => Body.Velocity.Length() * 3.6f;

    private readonly int _driven;

    private TestVehicle(Run run, Vector3 position, Quaternion rotation, float mass, Bounds hull, float centre, int driven)
    {
        var node = run.Scene.Add("vehicle");
        node.SetPlace(position, rotation);
        node.Add<BoxCollider>(b => b.Fit(hull));
        Body = node.Add<Body>(b =>
        {
            b.Mass = mass;
            b.CentreOfMass = new(0, centre, 0);
            b.SleepsBelow = 0.05f;
        });
        _driven = driven;
    }

    /// <summary>1.5 tonnes, driven at the back.</summary>
    public static TestVehicle Car(Run run, Vector3 position = default, Quaternion? rotation = null)
    {
        var car = new TestVehicle(
            run,
            position,
            rotation ?? Quaternion.Identity,
            1500,
            Bounds.Around(new(0, 0.9f, 0), new(1.8f, 1, 4.2f)),
            0.5f,
            2
        );
        car.AddAxles([1.35f, -1.35f], 0.78f, 0.45f, w => (w.Mass, w.Radius) = (60, 0.33f));
        return car;
    }

    /// <summary>18 tonnes on six wheels.</summary>
    public static TestVehicle Truck(Run run, Vector3 position = default, Quaternion? rotation = null)
    {
        var truck = new TestVehicle(
            run,
            position,
            rotation ?? Quaternion.Identity,
            18_000,
            Bounds.Around(new(0, 1.9f, 0), new(2.5f, 2, 8)),
            1,
            4
        );
        truck.AddAxles(
            [2.8f, -1.6f, -2.9f],
            1,
            0.7f,
            w =>
            {
                w.Mass = 720;
                w.Radius = 0.5f;
                w.Spring = 300_000;
                w.Damper = 30_000;
                w.SuspensionDistance = 0.25f;
            }
        );
        return truck;
    }

    private void AddAxles(float[] along, float aside, float height, Action<WheelCollider> set)
    {
        foreach (var z in along)
        foreach (var x in (float[])[-aside, aside])
            Wheels.Add(new Node("wheel", Node) { LocalPosition = new(x, height, z) }.Add(set));
    }

    public void Drive(float torque = 0, float brake = 0, float steer = 0)
    {
        for (var i = 0; i < Wheels.Count; i++)
        {
            Wheels[i].MotorTorque = i >= Wheels.Count - _driven ? torque : 0;
            Wheels[i].BrakeTorque = brake;
            if (i < 2)
                Wheels[i].SteerAngle = steer;
        }
    }
}
