/*
 * Adds an echo onto the strips passed in, which keep their own sound. Apply makes a filtered mono
 * input from one or both of them, AddEarly lays delayed copies of it on each side, and AddTail
 * runs it through eight delay lines that feed each other. The outputs change on the way, so the
 * input must be a strip of its own.
 */
namespace Quarnby.Engine;

/// <summary>Early echoes and eight mixed delay lines behind them. Gives the echo alone, for one ear or for two.</summary>
internal static class Room
{
    private static readonly float[] LineTimes = [0.0210f, 0.0243f, 0.0287f, 0.0331f, 0.0379f, 0.0427f, 0.0483f, 0.0541f];

    public static void Apply(Strip dry, RoomRecipe room, float wet, Strip? second = null)
    {
        var gain = Decibels.ToGain(room.Wet + wet);
        var input = new Strip(dry.Length, dry.IsRing);
        for (var i = 0; i < dry.Length; i++)
            input.Samples[i] = second is null ? dry.Samples[i] : 0.5f * (dry.Samples[i] + second.Samples[i]);
        StateFilter.Apply(input, new FilterRecipe(FilterKind.HighPass, room.HighPass));
        AddEarly(input, dry, room, gain, 0);
        if (second is not null)
            AddEarly(input, second, room, gain, 0.0013f);
        AddTail(input, dry, second, room, gain * room.Tail);
    }

    /// <summary>
    /// Early is read in pairs, so its length must be even: 20, 0.5 is an echo after 20 ms at half
    /// gain.
    /// </summary>
    private static void AddEarly(Strip input, Strip output, RoomRecipe room, float gain, float shift)
    {
        for (var i = 0; i < room.Early.Length; i += 2)
            output.Add(input, (int)(((room.Early[i] * 0.001f) + shift) * Strip.Rate), room.Early[i + 1] * gain);
    }

    private static void AddTail(Strip input, Strip left, Strip? right, RoomRecipe room, float gain)
    {
        var lines = new float[8][];
        var (feedback, damped, at) = (new float[8], new float[8], new int[8]);
        for (var k = 0; k < 8; k++)
        {
            lines[k] = new float[(int)(LineTimes[k] * room.Size * Strip.Rate) + 1];
            // Loses 60 dB in Decay seconds: a 0.05 s line at a decay of 1 s keeps about 0.71 a
            // pass, and 20 passes leave 0.001.
            feedback[k] = MathF.Pow(10, -3 * lines[k].Length / (room.Decay * Strip.Rate));
        }
        var pass = 1 - MathF.Exp(-2 * MathF.PI * room.Damping / Strip.Rate);
        // On a ring the rounds before the last fill the room.
        var rounds = input.IsRing ? 1 + (int)MathF.Ceiling(room.Decay / input.Duration) : 1;
        // Lines and filters carry over between rounds: a 10 s ring with 3 s of decay runs twice,
        // and only the second is heard.
        for (var round = rounds; round > 0; round--)
        {
            for (var i = 0; i < input.Length; i++)
            {
                float sum = 0,
                    a = 0,
                    b = 0;
                for (var k = 0; k < 8; k++)
                {
                    damped[k] += pass * (lines[k][at[k]] - damped[k]);
                    var value = damped[k] * feedback[k];
                    sum += value;
                    a += (k & 1) == 0 ? value : -value;
                    b += (k & 2) == 0 ? value : -value;
                }
                for (var k = 0; k < 8; k++)
                {
                    // Taking 2/8 of the sum from each line mixes them without changing their
                    // energy, so feedback and damping alone set the decay. The sum must be
                    // complete first, hence the second loop.
                    lines[k][at[k]] = input.Samples[i] + (damped[k] * feedback[k]) - (sum * 0.25f);
                    if (++at[k] == lines[k].Length)
                        at[k] = 0;
                }
                if (round > 1)
                    continue;
                left.Samples[i] += a * gain * 0.35f;
                if (right is not null)
                    right.Samples[i] += b * gain * 0.35f;
            }
        }
    }
}
