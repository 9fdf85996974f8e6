namespace Quarnby.Engine;

/// <summary>Values by time that ease from key to key. Level beyond its ends.</summary>
public sealed class EasedCurve(params (float Time, float Value)[] keys)
{
    internal bool IsEmpty => keys.Length == 0;

    public float At(float time)
    {
        for (var i = 1; i < keys.Length; i++)
            if (time < keys[i].Time)
                return Maths.Lerp(keys[i - 1].Value, keys[i].Value, Maths.SmoothStep(keys[i - 1].Time, keys[i].Time, time));
        return keys[^1].Value;
    }
}
