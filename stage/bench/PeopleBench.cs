/*
 * Lets a block of people walk to and fro on a flat floor and samples whole frames, first with
 * PosesUnseen on, then off. Both passes use the same people in the same scene, so the difference
 * between the two lines is the cost of placing bones.
 */
using Quarnby.Content;

namespace Quarnby.Bench;

/// <summary>What sixty walking people cost a frame, with their bones placed and, far from any camera, without.</summary>
internal static class PeopleBench
{
    private const int People = 60;

    public static void Walk()
    {
        GameLoop.Start("", [typeof(FigureKinds).Assembly], steppedByHand: true);
        var scene = Scenes.OpenEmpty("Bench");
        scene.Add("floor").Add<BoxCollider>(b => (b.Centre, b.Size) = (new(0, -0.5f, 0), new(400, 1, 400)));
        // Ten stand in a row, 2 apart: number 23 comes to x = 6, z = 4.
        var people = Enumerable.Range(0, People).Select(i => Add(scene, new(i % 10 * 2, 0, i / 10 * 2))).ToArray();
        var samples = new Samples();
        foreach (var isPosed in (ReadOnlySpan<bool>)[true, false])
        {
            foreach (var person in people)
                person.PosesUnseen = isPosed;
            for (var i = 0; i < 1500; i++)
            {
                // Walks 200 frames forward and 200 back, 6 each way, at 0.03 per 0.02 seconds, or
                // 1.5 a second.
                foreach (var person in people)
                    person.Node.Position += new Vector3(0, 0, i % 400 < 200 ? 0.03f : -0.03f);
                // The first 500 frames after each switch go unmeasured, which leaves 1,000 samples
                // for either case.
                if (i < 500)
                    GameLoop.RunFrame(0.02);
                else
                    samples.Measure(isPosed ? "posed" : "unseen", static () => GameLoop.RunFrame(0.02));
            }
        }
        samples.Print();
        GameLoop.End();
    }

    private static Animator Add(Scene scene, Vector3 position)
    {
        var person = scene.Add("person");
        person.Position = position;
        FigureKinds.Human.Make(new("worker")).Copy(person);
        return person.Add<Animator>(a => a.Controller = Resources.Load<AnimatorController>("Animators/People"));
    }
}
