namespace Quarnby;

/// <summary>
/// An arm with a plate at its end, both turned about z by keys. The plate turns against the arm, and so keeps its attitude.
/// A step that would leave the limits is not taken at all.
/// </summary>
public class RotatePosC : Component
{
    public Key KeyFOR1,
        KeyAB1,
        KeyBAK1;
    public Key KeyFOR2,
        KeyAB2,
        KeyBAK2;
    public Node? arm,
        plate;

    /// <summary>Degrees a second.</summary>
    public float armSpeed,
        plateSpeed;
    public float minArmAngle,
        maxArmAngle;
    public float minPlateAngle,
        maxPlateAngle;

    private Vector3 armRot,
        plateRot;

    protected override void Started() => (armRot, plateRot) = (Lever.AnglesOf(arm), Lever.AnglesOf(plate));

    protected override void Frame()
    {
        Lever.Order(ref minArmAngle, ref maxArmAngle);
        Lever.Order(ref minPlateAngle, ref maxPlateAngle);
        var hasArmRisen = Lever.IsPushed(KeyAB1, KeyFOR1) && TryTurnArm(1);
        if (!hasArmRisen && Lever.IsPushed(KeyAB1, KeyBAK1))
            TryTurnArm(-1);
        var hasPlateRisen = Lever.IsPushed(KeyAB2, KeyFOR2) && TryTurnPlate(1);
        if (!hasPlateRisen && Lever.IsPushed(KeyAB2, KeyBAK2))
            TryTurnPlate(-1);
        arm.Live?.LocalAngles = armRot;
        plate.Live?.LocalAngles = plateRot;
    }

    /// <summary>The plate has made a step forward (1) or back (−1), by its own keys or against the arm.</summary>
    private protected virtual void PlateTurned(int sense) { }

    private bool TryTurnArm(int sense)
    {
        var step = sense * armSpeed * Time.Delta;
        if (armRot.Z + step < minArmAngle || armRot.Z + step > maxArmAngle)
            return false;
        armRot.Z += step;
        plateRot.Z -= step;
        PlateTurned(-sense);
        return true;
    }

    private bool TryTurnPlate(int sense)
    {
        var step = sense * plateSpeed * Time.Delta;
        if (plateRot.Z + step < minPlateAngle || plateRot.Z + step > maxPlateAngle)
            return false;
        plateRot.Z += step;
        PlateTurned(sense);
        return true;
    }
}
