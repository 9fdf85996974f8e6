using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The game's name over the pump, once in a run. The camera leaves it slowly, and is quick from then on.</summary>
internal sealed class MenuIntro : Widget
{
    private const float FlightSeconds = 1.4f,
        TitleSeconds = 0.5f;

    private static readonly CameraBlend Flight = new(BlendStyle.EaseInOut, FlightSeconds),
        Quick = new(BlendStyle.EaseInOut, 0.5f);

    public MenuCameraDirector director = null!;
    public CameraBrain brain = null!;
    public AlphaGroup title = null!;

    /// <summary>Catches clicks on what can't be seen yet. The screen fades in when it has gone.</summary>
    public Node curtain = null!;

    private float _sharpUntil;

    public static bool IsDue { get; private set; } = true;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => IsDue = true;

    /// <summary>Whoever comes from the world has seen the game.</summary>
    [JoinsGame]
    private static void Skip(Scene world) => IsDue = false;

    public static void AddTo(Scene scene, MenuCameraDirector director, CameraBrain brain, UIFadeIn screen)
    {
        var name = Text("QUARNBY", 168, weight: FontWeight.Bold).Centred().But(static t => t.Shadow = new(4, 18, 0.45f));
        var motto = Words("menu_motto", 36, Color.White, FontWeight.SemiBold).Centred().But(static t => t.Shadow = Theme.TextShadow);
        var title = Column(0, name, motto).Named("IntroTitle").At(Anchor.Top, 0, 90);
        var curtain = Area().Named("IntroCurtain").Fill().On(Color.Clear);
        var canvas = scene.Add("Intro").Add<Canvas>(static c => c.Order = 50).Holding(curtain, title);
        var intro = canvas.Add<MenuIntro>();
        (intro.director, intro.brain, intro.title) = (director, brain, title.Add<AlphaGroup>());
        screen.waitFor = intro.curtain = curtain.Node;
    }

    protected override void Prepare()
    {
        brain.DefaultBlend = Quick;
        title.Node.IsActive = curtain.IsActive = IsDue;
        if (!IsDue)
            return;
        IsDue = false;
        (_sharpUntil, brain.Get<Camera>()!.SharpUntil) = (brain.Get<Camera>()!.SharpUntil, 0);
        Listen(director.OnIntroEnded, Leave);
    }

    private void Leave()
    {
        const float farFocus = 45;
        var camera = brain.Get<Camera>()!;
        curtain.IsActive = false;
        brain.DefaultBlend = Flight;
        title.FadeTo(0, TitleSeconds).Then(() => title.Node.IsActive = false);
        Tween
            .Start(this, "focus", farFocus, _sharpUntil, FlightSeconds, metres => camera.SharpUntil = metres)
            .With(Ease.Linear)
            .Then(() => brain.DefaultBlend = Quick);
    }
}
