/*
 * Adds the manager of invitations to the game and builds the card that shows one. Card fills the
 * popup's fields with its labels and time ring, then lets the popup wrap them in a card with its
 * answers. The strip gets an entry for accepting as well.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What lets players into each other's flats, and the card on which an invitation arrives.</summary>
internal static class Visits
{
    [JoinsGame]
    private static void Add(Scene scene) => scene.Add("Visits").Add<ApartmentInviteManager>();

    public static Column Card()
    {
        var ui = Column(0).Named("VisitInvitation").Add<ApartmentInvitePopupUI>();
        ui.titleText = Words("apt_invite_title", 18, Theme.Gold, FontWeight.Bold).InCapitals();
        ui.bodyText = Text("", 22, weight: FontWeight.SemiBold).Wrapping(3).Verbatim();
        // A radius of 36 fills the badge of 72 below, with the icon in the middle of the ring.
        ui.timeFill = TimeRing(36, 5, Theme.Progress).At(Anchor.Centre);
        var badge = Area(ui.timeFill, Icon("home", 34, Theme.Gold).At(Anchor.Centre)).Size(72, 72).On(Theme.Card, Theme.Corners.Round);
        return ui.InCard(
            Column(16, Row(16, badge, Column(4, ui.titleText, ui.bodyText).Grow()), ui.Answers("Visit", "apt_invite_decline"))
        );
    }

    /// <summary>
    /// The entry refers to the button by a plain string, which the compiler can't check against the
    /// card.
    /// </summary>
    [JoinsStrip(StripPlace.Answer)]
    private static StripEntry AcceptInStrip() => StripEntry.ForHudButton("home", "apt_invite_title", "AcceptVisit");
}
