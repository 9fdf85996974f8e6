using Quarnby.Staging;
using Quarnby.Wire;
using static Quarnby.Tests.FlatPlay;
using static Quarnby.Tests.MailPlay;

namespace Quarnby.Tests;

public sealed class NeighbourTests
{
    [Fact]
    public void A_letter_brings_a_reply_with_the_door_code_and_a_visit_and_a_block_hides_it()
    {
        using var stage = AsOwner(unit: 1);
        var (vera, code) = (stage.Meet("Vera"), Flats.DoorCode);
        vera.Do(static hers =>
        {
            hers.AwaitHouse();
            PlayerWallet.Instance!.SetMoney(Price);
            hers.BuyFlat(2);
            OpenResidents(hers);
            hers.Tap("Letter");
            hers.Type("Hello!");
            hers.Press(Key.Enter);
            hers.Type("May I come?");
            hers.Hold([Key.LeftControl, Key.Enter], 0.05f);
            hers.Run(0.3);
            Assert.False(Compose.IsOpen);
        });
        Assert.Equal(1, Mail.UnreadCount);
        Assert.Contains(NewsFeedManager.Instance!.Items, static news => news.link == NewsLinkRouter.MailLetter(Mail.Letters[0].key));

        stage.OpenApp("App apartment", byGamepad: true);
        stage.Run(0.3);
        Assert.Equal($"Vera · {Loc.Get("apt_row_unit_fmt", 2)} · {Loc.Get("mail_age_now")}", Assert.Single(Rows).HeaderText.Text);
        Assert.Equal(("Hello!\nMay I come?", 0), (Rows[0].BodyText.Text, Mail.UnreadCount));
        PressByGamepad(stage, Rows[0].ReplyButton);
        foreach (var letter in code)
            PressByGamepad(stage, Compose.letterKeys!.letters.Single(key => key.Node.GetInChildren<Label>()!.Text == $"{letter}"));
        stage.Press(Key.GamepadStart);
        stage.Run(0.3);
        Assert.Equal((false, true), (Compose.IsOpen, Inbox.IsOpen));

        var stranger = stage.Meeting.Server.AddResident();
        foreach (var path in (string[])["mail", $"mail/{Mail.MyUid}", $"mailSent/{Mail.MyUid}", "apartmentCodes"])
            Assert.Equal(Refusal.Denied, Assert.Throws<RefusedException>(() => stranger.Read(path)).Refusal.Code);

        PressByGamepad(stage, Rows[0].BlockButton);
        Assert.Equal((0, 1, true), (Rows.Count, Mail.Letters.Count, ChatManager.Instance!.IsBlocked(Mail.Letters[0].f)));
        stage.Press(Key.GamepadEast);
        ApartmentInteriorLoader.Instance!.EnterHome();
        stage.Run(2);
        vera.Do(static hers =>
        {
            hers.Tap("CodeInput");
            hers.Type(Assert.Single(Mail.Letters).t.ToLowerInvariant());
            hers.Press(Key.Enter);
            hers.Run(2);
            Assert.Equal((true, 1, 1), (ApartmentSession.IsGuest, ApartmentSession.Unit, Rooms.Others.Count));
        });
    }

    private static void OpenResidents(Stage stage)
    {
        ApartmentPanelUI.Instance!.Open();
        stage.Run(0.3);
        stage.Tap("TabResidents");
        stage.Run(0.3);
    }

    private static void PressByGamepad(Stage stage, Control control)
    {
        stage.SelectByGamepad(control);
        stage.Press(Key.GamepadSouth);
        stage.Run(0.3);
    }
}
