using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window in which a duel is proposed, and the card on which the challenge arrives.</summary>
internal static class ChallengeLayout
{
    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("FistFightDialog").Add<FistFightDialogUI>();
        ui.bodyText = Text("", 22).Verbatim().Centred();
        ui.balanceText = Text("", 20, Theme.Text2).Centred();
        ui.stakeButtons = [.. FistFightDialogUI.Stakes.Select(static (_, place) => StakeChip(place))];
        ui.challengeButton = Button(ButtonStyle.Danger, "ff_dlg_challenge", "fight").Named("SendChallenge");
        var faces = Row(32, Face(132, out ui.ownFace), Icon("fight", 56, Theme.Gold), Face(132, out ui.opponentFace));
        var window = Dialog(
            Words("ff_dlg_title_out").Centred().But(static title => title.IsUpperCase = true),
            ui.bodyText,
            Button(ButtonStyle.Neutral, "ff_dlg_cancel"),
            ui.challengeButton,
            faces.Aligned(Anchor.Centre),
            Row(12, ui.stakeButtons),
            ui.balanceText
        );
        window.card.Width(860);
        return ui.Around(window);
    }

    public static Column Card()
    {
        var ui = Column(0).Named("FightChallenge").Add<FistFightCardUI>();
        var title = Words("ff_dlg_title_in", 18, Theme.Gold, FontWeight.Bold).InCapitals();
        ui.bodyText = Text("", 22, weight: FontWeight.SemiBold).Wrapping(6).Verbatim();
        ui.balanceText = Text("", 18, Theme.Text2);
        return ui.InCard(
            Column(
                12,
                Row(10, Icon("fight", 24, Theme.Gold), title.Grow()),
                Row(16, Face(84, out ui.face), ui.bodyText.Grow()),
                ui.balanceText,
                Bar(6, Theme.Progress, out ui.timeFill),
                ui.Answers("Fight", "ff_dlg_decline", ButtonStyle.Danger)
            )
        );
    }

    [JoinsStrip(StripPlace.Answer)]
    private static StripEntry AcceptInStrip() => StripEntry.ForHudButton("fight", "ff_strip_accept", "AcceptFight");

    public static Rectangle Face(float size, out Image picture)
    {
        picture = Picture(size, size, corners: Theme.Corners.Button).At(Anchor.Centre).But(static image => image.KeepsAspect = true);
        return Area(picture).Size(size, size).On(Theme.Neutral, Theme.Corners.Button);
    }

    private static Button StakeChip(int place)
    {
        var chip = Button(ButtonStyle.Neutral, 64, Text("", 22, weight: FontWeight.Bold)).Named($"Stake{place}").Grow();
        chip.Get<Row>()!.Padding = new(10, 0);
        chip.Add<AlphaGroup>();
        return chip.Keyed(Key.Digit1 + place, Key.None);
    }
}
