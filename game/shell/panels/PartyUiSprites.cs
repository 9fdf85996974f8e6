namespace Quarnby;

/// <summary>Pictures that panels built in code share. Each is made when it is first asked for.</summary>
public static class PartyUiSprites
{
    private const string MicSpritePath = "UI/ic_voice_mic";

    private static Sprite? s_circle,
        s_arrow,
        s_mic;
    private static bool s_micSearched;

    public static Sprite Circle => s_circle.Live ?? (s_circle = Draw("PartyCircle", 64, CircleCoverage));

    /// <summary>Points up, with a notch in its base.</summary>
    public static Sprite Arrow => s_arrow.Live ?? (s_arrow = Draw("PartyArrow", 32, ArrowCoverage));

    /// <summary>None when there is no such picture.</summary>
    public static Sprite? Mic
    {
        get
        {
            if (!s_micSearched)
            {
                s_mic = Resources.Load<Sprite>(MicSpritePath);
                s_micSearched = true;
            }
            return s_mic.Live;
        }
    }

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        s_circle = null;
        s_arrow = null;
        s_mic = null;
        s_micSearched = false;
    }

    /// <summary>White pixels that are there as far as the shape covers them, the lowest row first.</summary>
    internal static Sprite Draw(string name, int n, Func<int, int, int, float> coverage)
    {
        var pixels = new byte[n * n * 4];
        for (var i = 0; i < n * n; i++)
        {
            pixels.AsSpan(i * 4, 3).Fill(byte.MaxValue);
            pixels[(i * 4) + 3] = (byte)(Maths.Clamp01(coverage(i % n, i / n, n)) * byte.MaxValue);
        }
        return Sprite.FromPixels(name, n, n, pixels);
    }

    private static float CircleCoverage(int x, int y, int n)
    {
        var centre = (n / 2f) - 0.5f;
        return (n / 2f) - 1 - Vector2.Distance(new(x, y), new(centre)) + 0.5f;
    }

    private static float ArrowCoverage(int x, int y, int n)
    {
        var height = y + 0.5f;
        var fromMiddle = MathF.Abs(x + 0.5f - (n / 2f));
        var notch = Maths.Clamp01(((0.28f * n) - height) * 0.8f);
        var half = (((n / 2f) - 1.5f) * Maths.Clamp01(1 - (height / n))) + 0.5f;
        var body = Maths.Clamp01(half - fromMiddle + 0.5f);
        var stem = Maths.Clamp01((0.22f * n) - fromMiddle + 0.5f);
        return body - (notch * stem);
    }
}
