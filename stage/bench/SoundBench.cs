/*
 * Checks the game's sounds by numbers and times the mixer. Table makes every clip named in the
 * recipes and sets its loudness and spectral centre beside the values asked for. Mixing plays
 * sixty looping engines and records them faster than real time. Both start the game loop by hand
 * and must end it again.
 */
using System.Diagnostics;
using System.Text.Json;

namespace Quarnby.Bench;

internal static class SoundBench
{
    private const int Rate = 48000;

    /// <summary>A listening check by numbers: loudness, peak and colour of every sound beside what its recipe asks for.</summary>
    public static void Table()
    {
        GameLoop.Start("", [typeof(Sounds).Assembly], steppedByHand: true);
        var recipes = Resources.ContentNamed("sounds.json");
        var library = new SoundLibrary(recipes);
        var (fitting, count, milliseconds) = (0, 0, 0.0);
        Console.WriteLine($"{"", -26}{"LUFS", 8}{"asked", 8}{"peak", 8}{"Hz", 8}{"asked", 8}{"ms", 8}");
        foreach (var recipe in recipes.SelectMany(static file => ClipsIn(file.Text)))
        {
            var clip = library.Find(recipe.Name)!;
            // Only SamplesOf is timed; finding the clip and judging its sound stay outside.
            var start = Stopwatch.GetTimestamp();
            var samples = clip.SamplesOf();
            var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            var lufs = recipe.Value.GetProperty("lufs").GetSingle();
            // A recipe without a centroid gets 0, which the check below takes as nothing asked, so
            // it counts as fitting. The loudness, by contrast, has to be there, or GetProperty
            // throws.
            var centre = recipe.Value.TryGetProperty("centroid", out var asked) ? asked.GetSingle() : 0;
            // That "loop" is present is enough; its value isn't read.
            var heard = Loudness.Of(samples, isWhole: recipe.Value.TryGetProperty("loop", out _));
            var middle = CentreOf(samples);
            // Allows 0.45 of an octave either way: for 1000 Hz asked, about 732 to 1366 Hz.
            var fits = centre == 0 || MathF.Abs(MathF.Log2(middle / centre)) < 0.45f;
            Console.WriteLine(
                $"{recipe.Name, -26}{heard, 8:0.0}{lufs, 8:0.0}{PeakOf(samples), 8:0.0}{middle, 8:0}{centre, 8:0}{time, 8:0}{(fits ? "" : "  !")}"
            );
            fitting += fits ? 1 : 0;
            count++;
            milliseconds += time;
        }
        GameLoop.End();
        Console.WriteLine($"{fitting} of {count} have the colour asked for; made in {milliseconds / 1000:0.0} s of one core");
    }

    /// <summary>What the mixer needs for the sounds of a busy street.</summary>
    public static void Mixing()
    {
        const int Voices = 60,
            Seconds = 10;
        GameLoop.Start("", [typeof(Sounds).Assembly], steppedByHand: true);
        SoundOutput.OpenForRecording();
        var scene = Scenes.OpenEmpty("Street");
        var clip = Resources.Load<SoundLibrary>("Sounds")!.Find("diesel_med_on");
        for (var i = 0; i < Voices; i++)
        {
            var engine = scene.Add("truck").Add<SoundSource>();
            engine.Clip = clip;
            engine.Loops = true;
            // The pitches run from 0.5 to 1.68, so the voices read the shared clip at different
            // speeds.
            engine.Pitch = 0.5f + (i * 0.02f);
            engine.Volume = 0.05f;
            engine.Play();
        }
        GameLoop.RunFrame(0.02);
        // One second in two channels, filled again and again so that the timed loop needs no new
        // buffer.
        var second = new float[Rate * 2];
        // The first second is recorded before the clock starts, so one-time work stays out of the
        // share.
        SoundOutput.Record(second);
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Seconds; i++)
            SoundOutput.Record(second);
        // Time spent for each second of sound: 0.2 s for all ten would be 2 % of a core.
        var share = Stopwatch.GetElapsedTime(start).TotalSeconds / Seconds;
        GameLoop.End();
        Console.WriteLine($"{Voices} engines take {share:0.0%} of one core");
    }

    private static IEnumerable<JsonProperty> ClipsIn(string file) =>
        JsonDocument.Parse(file, new() { AllowTrailingCommas = true }).RootElement.TryGetProperty("clips", out var clips)
            ? clips.EnumerateObject()
            : [];

    private static float PeakOf(ReadOnlySpan<short> samples)
    {
        // Starts at 1 and not 0, so that silence still has a finite level in decibels.
        var peak = 1;
        // Widened to int because Math.Abs throws for the short -32768, which here gives a peak of
        // 32768 and a gain of 1.
        foreach (var sample in samples)
            peak = Math.Max(peak, Math.Abs((int)sample));
        return Decibels.FromGain(peak / 32768f);
    }

    /// <summary>Hz where the middle of the power lies.</summary>
    private static float CentreOf(ReadOnlySpan<short> samples)
    {
        // Transform halves its input down to single values, so the length is rounded up to a power
        // of two and the rest stays zero: 48,000 samples take 65,536 places.
        var size = 1;
        while (size < samples.Length)
            size *= 2;
        var wave = new Complex[size];
        for (var i = 0; i < samples.Length; i++)
            wave[i] = samples[i];
        Transform(wave);
        double sum = 0,
            power = 0;
        // Place 0 is the constant offset and has no pitch. The upper half mirrors the lower for
        // real input, so it is left out.
        for (var i = 1; i < size / 2; i++)
        {
            var p = (wave[i].Real * wave[i].Real) + (wave[i].Imaginary * wave[i].Imaginary);
            (sum, power) = (sum + (p * i), power + p);
        }
        // The mean place weighted by power, turned into Hz: at a size of 65,536, place 1000 is
        // about 732 Hz. Silence divides zero by zero, and the NaN fails any check against a
        // centroid.
        return (float)(sum / power * Rate / size);
    }

    /// <summary>Fourier transform in place; the length is a power of two.</summary>
    private static void Transform(Span<Complex> wave)
    {
        if (wave.Length == 1)
            return;
        var half = wave.Length / 2;
        // Copies, so that the loop at the end can overwrite the wave while it still reads both
        // halves.
        var (even, odd) = (new Complex[half], new Complex[half]);
        for (var i = 0; i < half; i++)
            (even[i], odd[i]) = (wave[2 * i], wave[(2 * i) + 1]);
        Transform(even);
        Transform(odd);
        for (var i = 0; i < half; i++)
        {
            // The odd half is turned by its place's angle, then added for the lower result and
            // subtracted for the upper, so one product serves two places.
            var turned = odd[i] * Complex.FromPolarCoordinates(1, -Math.PI * i / half);
            (wave[i], wave[i + half]) = (even[i] + turned, even[i] - turned);
        }
    }
}
