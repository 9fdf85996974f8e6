/*
 * Moves a camera along fixed ways and counts, frame by frame, the pixels that differ from a
 * reference picture of the same spot. For each way one Worst gathers the comparisons with a second
 * frame and another those with a still picture. Each keeps all counts but only its worst pair of
 * pictures, and reports after the last frame.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>
/// What a moving camera's frames lack. Each is compared with a second one from the same spot, which finds what occlusion took away
/// wrongly, and some with a still picture, which finds what comes late. The worst pairs go into the temporary folder.
/// </summary>
internal static class MotionBench
{
    private const int Frames = 40,
        FramesBetweenStills = 13,
        VisibleDifference = 28;

    /// <summary>25 m/s at 25 frames a second.</summary>
    private const float Step = 1;

    /// <summary>
    /// Each way turns a frame's number into a place and a heading. Looking back turns round after
    /// every five frames: 90 for 0 to 4, 270 for 5 to 9. The way round the car stays 7 from its
    /// middle and faces it; at 9 degrees a frame, 40 frames make the full circle.
    /// </summary>
    private static readonly (string Name, Func<int, (Vector2 Place, float Heading)> At)[] Ways =
    [
        ("down Main Street", static i => (new(520 + (i * Step), 337), 90)),
        ("past its houses", static i => (new(560 + (i * Step), 337), 170)),
        ("looking back", static i => (new(600 + (i * Step), 337), i / 5 % 2 == 0 ? 90 : 270)),
        ("round a car in town", static i => (new Vector2(616, 315) - (7 * Ahead(i * 9)), i * 9)),
        ("along the Oil Road", static i => (new(1380 - (i * Step), 333), 275)),
    ];

    public static void Run()
    {
        using var stage = BenchGame.Begin(out var camera, draw: true);
        BenchGame.BuildEverything();
        var folder = Directory.CreateDirectory(Path.Combine(Path.GetTempPath(), "quarnby-motion")).FullName;
        foreach (var (name, at) in Ways)
        {
            ViewsBench.Look(camera, at(0).Place, at(0).Heading);
            // Lets the view settle at the start of the way, so that the jump from the previous one
            // isn't counted.
            ViewsBench.Draw(stage, 14, null);
            var (second, still) = (new Worst(), new Worst());
            for (var i = 1; i <= Frames; i++)
            {
                // This frame still shows the old place. The camera moves only afterwards, so the
                // picture taken below is the first from the new one.
                ViewsBench.Draw(stage, 1, null);
                ViewsBench.Look(camera, at(i).Place, at(i).Heading);
                stage.RunFrames(1);
                var frame = Pictures.TakeFrame();
                // Frames 13, 26 and 39 are compared with a still picture, the other 37 with a
                // second frame.
                if (i % FramesBetweenStills == 0)
                    still.Compare(frame, Pictures.TakeScreen());
                else
                    second.Compare(frame, Pictures.TakeFrame());
            }
            second.Report(folder, $"{name}, against a second frame");
            still.Report(folder, $"{name}, against a still picture");
        }
    }

    /// <summary>
    /// Heading 0 gives (0, 1) and 90 gives (1, 0).
    /// </summary>
    private static Vector2 Ahead(float heading) => new(MathF.Sin(heading * Maths.ToRadians), MathF.Cos(heading * Maths.ToRadians));

    private sealed class Worst
    {
        private readonly List<int> _counts = [];
        private Picture? _pair;

        public void Compare(Picture frame, Picture wanted)
        {
            // A copy, so that marking leaves the frame's own pixels as they are.
            var marked = frame.Pixels.ToArray();
            var count = 0;
            for (var i = 0; i < marked.Length; i += 4)
            {
                // Only the first two of a pixel's four bytes are compared, by the sum of their
                // differences: 30 + 25 = 55 is passed over, 30 + 26 = 56 counts and is marked
                // magenta.
                if (Math.Abs(marked[i] - wanted.Pixels[i]) + Math.Abs(marked[i + 1] - wanted.Pixels[i + 1]) < 2 * VisibleDifference)
                    continue;
                count++;
                marked[i] = 255;
                marked[i + 1] = 0;
                marked[i + 2] = 255;
            }
            // Must come before the count is added, or it would be compared with itself and no pair
            // kept. The first comparison finds an empty list and is kept even with a count of 0;
            // on a tie the earlier pair stays.
            if (_counts.TrueForAll(earlier => earlier < count))
                _pair = new(frame.Width, 2 * frame.Height, [.. wanted.Pixels, .. marked]);
            _counts.Add(count);
        }

        /// <summary>
        /// Needs at least one earlier Compare, which sets the pair.
        /// </summary>
        public void Report(string folder, string name)
        {
            Pictures.Save(Path.Combine(folder, $"{name}.png"), _pair!);
            Console.WriteLine($"{name}, pixels that differ: {string.Join(' ', _counts)}");
        }
    }
}
