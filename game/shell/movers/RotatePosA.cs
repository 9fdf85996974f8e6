namespace Quarnby;

/// <summary>Turns a part about one axis, within limits, while <see cref="KeyAB"/> and one of the other keys are held.</summary>
public sealed class RotatePosA : Component
{
    public enum RotAxis
    {
        XAxis = 0,
        YAxis = 1,
        ZAxis = 2,
    }

    public Key KeyFOR,
        KeyAB,
        KeyBAK;

    /// <summary>Degrees a second.</summary>
    public float speed;
    public float minValue,
        maxValue;
    public Node? target;
    public RotAxis myRotAxis;

    private Vector3 myRotation;

    protected override void Started() => myRotation = Lever.AnglesOf(target);

    protected override void Frame()
    {
        Lever.Order(ref minValue, ref maxValue);
        if (Lever.IsPushed(KeyAB, KeyFOR))
            Turn(speed * Time.Delta);
        if (Lever.IsPushed(KeyAB, KeyBAK))
            Turn(-speed * Time.Delta);
    }

    private void Turn(float degrees)
    {
        myRotation[(int)myRotAxis] = Math.Clamp(myRotation[(int)myRotAxis] + degrees, minValue, maxValue);
        target.Live?.LocalAngles = myRotation;
    }
}
