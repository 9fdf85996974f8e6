namespace Quarnby.Content;

/// <summary>What a dog does. Its gait follows how fast it really moves.</summary>
internal static class DogController
{
    [Resource("Animators/Dog")]
    private static AnimatorController Make()
    {
        var clips = FigureKinds.Dog.Clips;
        var controller = new AnimatorController("Dog");
        var body = controller.AddLayer("Base");
        AnimatorState Add(string clip) => body.Add(clip, clips[clip]);
        var (idle, sniff) = (Add("DogIdle"), Add("DogSniff"));
        var (walk, trot, run) = (Add("DogWalk"), Add("DogTrot"), Add("DogRun"));
        var (sit, dig, bark, greet) = (Add("DogSit"), Add("DogDig"), Add("DogBark"), Add("DogGreet"));
        idle.StartsAnywhere = sit.StartsAnywhere = true;

        body.To(bark, 0.08f, idle, sniff, sit).On("Bark");
        body.To(greet, 0.15f, idle, sniff, sit, walk, trot).On("Greet");
        body.To(run, 0.15f, idle, sniff, walk, trot).Above("Pace", 3.5f);
        body.To(trot, 0.15f, idle, sniff, walk).Above("Pace", 1.5f);
        body.To(walk, 0.15f, idle, sniff, sit).Above("Pace", 0.15f);
        body.To(trot, 0.15f, run).Below("Pace", 3.2f).Above("Pace", 1.3f);
        body.To(walk, 0.15f, run, trot).Below("Pace", 1.3f).Above("Pace", 0.15f);
        body.To(idle, 0.2f, walk, trot, run).Below("Pace", 0.12f);

        body.To(sit, 0.3f, idle, sniff).If("Sit");
        body.To(idle, 0.3f, sit).Unless("Sit");
        body.To(dig, 0.2f, idle, sniff).If("Dig");
        body.To(idle, 0.2f, dig).Unless("Dig");
        body.To(sit, 0.1f, bark).If("Sit").AtEnd(0.85f);
        body.To(idle, 0.15f, bark, greet, sniff).AtEnd(0.85f);
        body.To(sniff, 0.25f, idle).After(5, 15);
        return controller;
    }
}
