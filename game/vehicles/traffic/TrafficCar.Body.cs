namespace Quarnby;

// How it drives as a real body.
public sealed partial class TrafficCar
{
    private const float Gravity = 9.81f;
    private const float MostSteering = 40;

    /// <summary>Metres from its lane.</summary>
    private float _strayedBy;

    /// <summary>Keeps its place on the lane up to date while the body moves by itself.</summary>
    private void FollowPlace()
    {
        var lane = _lane!.Lane;
        var along = Math.Clamp(Along, 0, lane.Length);
        var away = Node.Position - lane.PointAt(along);
        _strayedBy = away.Length();
        Advance(Vector3.Dot(away, lane.AheadAt(along)) + along - Along);
    }

    /// <summary>Turns the front wheels so that the rear axle rolls towards a point ahead on the lane.</summary>
    private void Steer(float acceleration)
    {
        var reach = Math.Clamp(Speed * 0.7f, 3.5f, 12);
        var rear = Node.Position - (Node.Forward * (Wheelbase / 2));
        var way = PathAhead(reach - (Wheelbase / 2)) - rear;
        var (right, ahead) = (Vector3.Dot(way, Node.Right), Vector3.Dot(way, Node.Forward));
        var angle = MathF.Atan2(2 * Wheelbase * right, (right * right) + (ahead * ahead)) * Maths.ToDegrees;
        Wheels[0].SteerAngle = Wheels[1].SteerAngle = Maths.MoveTowards(
            Wheels[0].SteerAngle,
            Math.Clamp(angle, -MostSteering, MostSteering),
            3
        );

        var body = Body!;
        // Uphill it takes more, downhill less.
        var force = body.Mass * (acceleration + (Gravity * Node.Forward.Y));
        var stands = Speed < 0.3f && acceleration <= 0;
        // It may have dozed off in the very step in which it was to start.
        if (!stands && body.IsAsleep)
            body.Wake();
        var radius = Wheels[0].Radius;
        for (var i = 0; i < Wheels.Length; i++)
        {
            Wheels[i].MotorTorque = !stands && force > 0 && i < 2 ? force * radius / 2 : 0;
            Wheels[i].BrakeTorque =
                stands ? body.Mass * radius
                : force < 0 ? -force * radius / Wheels.Length
                : 0;
        }
    }

    private void HoldStill()
    {
        foreach (var wheel in Wheels)
            (wheel.MotorTorque, wheel.BrakeTorque) = (0, Body!.Mass * wheel.Radius * 2);
    }
}
