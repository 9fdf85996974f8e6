namespace Quarnby.Engine;

/// <summary>Colours by time, blended in straight lines. Level beyond its ends.</summary>
public sealed class ColorRamp(params (float Time, Color Color)[] keys)
{
    /// <summary>Nobody has chosen its colours: it has no keys, or two white ones.</summary>
    internal bool IsUntouched => keys is [] or [{ Color: { R: 1, G: 1, B: 1, A: 1 } }, { Color: { R: 1, G: 1, B: 1, A: 1 } }];

    internal Color At(float time)
    {
        for (var i = 1; i < keys.Length; i++)
            if (time < keys[i].Time)
                return Color.Lerp(keys[i - 1].Color, keys[i].Color, Maths.InverseLerp(keys[i - 1].Time, keys[i].Time, time));
        return keys[^1].Color;
    }
}
