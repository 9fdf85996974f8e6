namespace Quarnby;

/// <summary>The smallest and the largest value of a balance number; of a list, of each of its elements.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LimitsAttribute(double smallest, double largest = double.MaxValue) : Attribute
{
    public int Clamp(int value) => (int)Math.Clamp(value, smallest, largest);

    // The bounds are narrowed first: 0.1 must become the number that a field set to 0.1f holds.
    public float Clamp(float value) => Math.Clamp(value, (float)smallest, largest >= float.MaxValue ? float.MaxValue : (float)largest);
}
