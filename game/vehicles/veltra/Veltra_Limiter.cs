namespace Quarnby;

/// <summary>Caps the speed in each gear, also where the road goes down.</summary>
public sealed class Veltra_Limiter : Veltra_Component
{
    /// <summary>km/h by gear, the first one also backward; 0 or less leaves a gear free.</summary>
    public float[] limitSpeedAtGear = [];

    /// <summary>Takes the caps from the gearbox.</summary>
    public bool autoSet;

    /// <summary>Holds the vehicle back by a force as well, in metres per second squared.</summary>
    public bool applyDownhillForce = true;
    public float downhillForceStrength = 20;

    public bool limitingNow { get; private set; }

    protected override void Created()
    {
        base.Created();
        if (CarController is not { Gearbox: null })
            return;
        Log.Error("No Veltra_Gearbox found on this vehicle. Veltra_Limiter requires a gearbox to limit speed by gear.", this);
        IsEnabled = false;
    }

    protected override void PhysicsStep()
    {
        if (CarController is not { Gearbox: { } gearbox } car)
            return;
        if (autoSet)
            limitSpeedAtGear = gearbox.TargetSpeeds;
        if (limitSpeedAtGear.Length == 0)
            return;
        var gear = gearbox.currentGear;
        var cap = gear >= 0 && gear < limitSpeedAtGear.Length ? limitSpeedAtGear[gear] : 0;
        limitingNow = cap > 0 && car.absoluteSpeed > cap;
        car.Engine?.isOverSpeed = limitingNow;
        if (limitingNow && applyDownhillForce && car.Rigid is { } body)
            HoldBack(body, cap / 3.6f);
    }

    public override void Reload()
    {
        limitingNow = false;
        CarController?.Engine?.isOverSpeed = false;
    }

    private void HoldBack(Body body, float cap)
    {
        var speed = body.Velocity.Length();
        if (speed > cap)
            body.AddAcceleration(body.Velocity / speed * -downhillForceStrength);
    }
}
