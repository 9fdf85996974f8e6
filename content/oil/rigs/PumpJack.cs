namespace Quarnby.Content;

/// <summary>Moves the parts of a pump jack as its crank turns.</summary>
public sealed class PumpJack : Component
{
    /// <summary>Height of the rod's carrier with the beam level.</summary>
    private const float CarrierHeight = 2.5f;

    public Node? Beam,
        Crank,
        Arms,
        Rod,
        Cables;

    public float StrokesPerMinute { get; set; } = 9;

    /// <summary>Degrees that the crank has turned; 0 holds the pins up and the horse head down.</summary>
    public float CrankAngle { get; set; }

    /// <summary>Off: it runs out to a stop.</summary>
    public bool IsPumping { get; set; } = true;

    private float _speed;

    protected override void Frame()
    {
        var wanted = IsPumping ? StrokesPerMinute * 6 : 0;
        if (_speed == 0 && wanted == 0)
            return;
        _speed = Maths.MoveTowards(_speed, wanted, 25 * Time.Delta);
        CrankAngle = (CrankAngle + (_speed * Time.Delta)) % 360;
        Pose();
    }

    internal void Pose()
    {
        var (sin, cos) = MathF.SinCos(CrankAngle * Maths.ToRadians);
        var pin = PumpJackModel.Shaft + (new Vector3(0, cos, sin) * PumpJackModel.CrankRadius);
        var tail = TailAbove(pin);
        var rise = (tail.Y - PumpJackModel.Bearing.Y) / PumpJackModel.TailLength;
        var carrier = CarrierHeight - (PumpJackModel.HeadRadius * MathF.Asin(rise));

        Crank?.SetLocalPlace(PumpJackModel.Shaft, Maths.FromAngles(CrankAngle, 0, 0));
        Beam?.SetLocalPlace(PumpJackModel.Bearing, Maths.FromAngles(MathF.Asin(rise) * Maths.ToDegrees, 0, 0));
        Arms?.SetLocalPlace(tail, Maths.FromAngles(MathF.Atan2(pin.Z - tail.Z, pin.Y - tail.Y) * Maths.ToDegrees + 180, 0, 0));
        Rod?.SetLocalPlace(new(0, carrier, PumpJackModel.HeadRadius), Quaternion.Identity);
        if (Cables is null)
            return;
        Cables.SetLocalPlace(PumpJackModel.Bearing + new Vector3(0, 0, PumpJackModel.HeadRadius), Quaternion.Identity);
        Cables.LocalScale = new(1, PumpJackModel.Bearing.Y - carrier, 1);
    }

    /// <summary>The beam's tail is where its circle around the bearing meets that of the arms around the crank pin.</summary>
    private static Vector3 TailAbove(Vector3 pin)
    {
        const float tail = PumpJackModel.TailLength,
            arm = PumpJackModel.ArmLength;
        var way = pin - PumpJackModel.Bearing;
        var distance = way.Length();
        var along = ((tail * tail) - (arm * arm) + (distance * distance)) / (2 * distance);
        var aside = MathF.Sqrt(MathF.Max(0, (tail * tail) - (along * along)));
        way /= distance;
        return PumpJackModel.Bearing + (way * along) + (new Vector3(0, -way.Z, way.Y) * aside);
    }
}
