namespace Quarnby;

// How it drives as a real body.
public sealed partial class TrafficCar
{
    private const float Gravity = 9.81f;
    private const float MostSteering = 40;
    private const float NearestAim = 3.5f;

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
        var reach = Math.Clamp(Speed * 0.7f, NearestAim, 12);
        var angle = SteeringTo(PathAhead(reach - (Wheelbase / 2)), RearAxle, Node.Forward);
        Wheels[0].SteerAngle = Wheels[1].SteerAngle = Maths.MoveTowards(Wheels[0].SteerAngle, angle, 3);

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

    /// <summary>Drives another metre in its mind, as <see cref="Steer"/> will, and answers where its middle comes.</summary>
    private Vector3 Roll(ref Vector3 rear, ref Vector3 ahead, ref float metres)
    {
        var angle = SteeringTo(PathAhead(metres + NearestAim - (Wheelbase / 2)), rear, ahead);
        rear += ahead;
        ahead = Vector3.Transform(ahead, Maths.Yaw(MathF.Tan(angle * Maths.ToRadians) / Wheelbase * Maths.ToDegrees));
        var middle = rear + (ahead * (Wheelbase / 2));
        var (lane, along) = LaneAhead(metres);
        metres += Vector3.Dot(middle - lane.Lane.PointAt(along), lane.Lane.AheadAt(along));
        return middle;
    }

    private Vector3 RearAxle => Node.Position - (Node.Forward * (Wheelbase / 2));

    private float SteeringTo(Vector3 goal, Vector3 rear, Vector3 forward)
    {
        var way = goal - rear;
        var (right, ahead) = (Vector3.Dot(way, Vector3.Cross(Vector3.UnitY, forward)), Vector3.Dot(way, forward));
        if (ahead < 0)
            return MathF.CopySign(MostSteering, right);
        var angle = MathF.Atan2(2 * Wheelbase * right, (right * right) + (ahead * ahead)) * Maths.ToDegrees;
        return Math.Clamp(angle, -MostSteering, MostSteering);
    }

    private void HoldStill()
    {
        foreach (var wheel in Wheels)
            (wheel.MotorTorque, wheel.BrakeTorque) = (0, Body!.Mass * wheel.Radius * 2);
    }
}
