namespace Quarnby.Engine;

/// <summary>The one source of random numbers, which a test can seed.</summary>
public static class Chance
{
    private static Random s_random = new();

    public static void Seed(int seed) => s_random = new Random(seed);

    /// <summary>0 to 1.</summary>
    public static float Value => s_random.NextSingle();

    public static float Range(float min, float max) => min + ((max - min) * s_random.NextSingle());

    /// <summary>From min up to, but not including, the end.</summary>
    public static int Range(int min, int end) => end <= min ? min : s_random.Next(min, end);

    public static bool Of(float probability) => s_random.NextSingle() < probability;

    /// <summary>Anywhere within a ball of radius 1.</summary>
    public static Vector3 InBall()
    {
        while (true)
            if (new Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f)) is var point && point.LengthSquared() <= 1)
                return point;
    }

    public static T Pick<T>(IReadOnlyList<T> items) => items[s_random.Next(items.Count)];
}
