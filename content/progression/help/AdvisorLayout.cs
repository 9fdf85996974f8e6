/*
 * Creates the advisor's manager and his card, and keeps the card at the right height. Card stores
 * the controls in AdvisorHintUI on an outer node, while AdvisorLayout sits on the card itself and
 * moves it in LateFrame. The two strip entries offer the card's map and help buttons in the phone.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The advisor's card in the lower left: above the emotes' button on foot, above the instruments in a vehicle. The dock gives way.</summary>
internal sealed class AdvisorLayout : Component
{
    private const float OnFoot = 100,
        InVehicle = 316;

    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("AdvisorHintManager").Add<AdvisorHintManager>();

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Card()
    {
        var ui = new Node("Advisor").Add<AdvisorHintUI>();
        // A function and not a picture, so that the portrait is drawn when the component asks for
        // it.
        ui.portrait = static () => Pictures.Of(FigureKinds.Human, AdvisorKiosk.Advisor, Photo.Portrait);
        ui.portraitImage = Picture(96, 96, corners: Theme.Corners.Round);
        ui.messageText = Text("", 20).Wrapping(3).Width(460);
        ui.mapButton = Button(ButtonStyle.Accent, "advisor_map", "map", 44).Named("AdvisorMap").AnsweredInPhone();
        ui.faqButton = Button(ButtonStyle.Neutral, "advisor_more", "question", 44).Named("AdvisorMore");
        ui.faqButton.With(static (ButtonKey key) => key.Key = Key.F1);
        ui.closeButton = IconButton("cross", 44).Named("AdvisorClose");
        var face = Area(ui.portraitImage.Fill()).Size(96, 96).On(Theme.Accent, Theme.Corners.Round);
        var card = Row(16, face, Column(12, ui.messageText, Row(12, ui.mapButton, ui.faqButton, Space(), ui.closeButton)).Grow())
            .Padded(14)
            .Width(600)
            .At(Anchor.BottomLeft, Theme.ScreenEdge, OnFoot)
            .Named("AdvisorCard")
            .On(Theme.Panel, Theme.Corners.Card, static ground => ground.Shadow = Theme.ToastShadow)
            .WithCardKeys(ui.mapButton, ui.closeButton)
            .With(static (AdvisorLayout _) => { })
            .With(static (StandsBelowDock _) => { })
            .Hidden();
        (ui.panelRoot, ui.canvasGroup, ui.keys) = (card.Node, card.Add<AlphaGroup>(), card.Get<CardKeys>()!);
        return ui.Node.Rect.Fill().Holding(card);
    }

    /// <summary>
    /// The last argument is the name that Card gives the button; rename both together. The same
    /// holds for AdvisorMore below.
    /// </summary>
    [JoinsStrip(StripPlace.Answer)]
    private static StripEntry MapInStrip() => StripEntry.ForHudButton("pin", "advisor_map", "AdvisorMap");

    [JoinsStrip(StripPlace.Answer)]
    private static StripEntry MoreInStrip() => StripEntry.ForHudButton("question", "advisor_more", "AdvisorMore");

    /// <summary>
    /// Written anew each time, so a position set elsewhere doesn't last. The card sits at 100 on
    /// foot and jumps to 316 as soon as there is a driven car.
    /// </summary>
    protected override void LateFrame() =>
        Node.Rect.Position = new(Theme.ScreenEdge, CarEnterExit.CurrentDrivenCar is null ? OnFoot : InVehicle);
}
