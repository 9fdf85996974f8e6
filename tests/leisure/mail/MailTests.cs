using Quarnby.Staging;
using Quarnby.Wire;
using static Quarnby.MailboxManager;
using static Quarnby.Tests.MailPlay;

namespace Quarnby.Tests;

public sealed class MailTests
{
    private static ApartmentSaveData Saved => SaveManager.Instance!.CurrentData!.apartment;

    [Fact]
    public void The_days_limits_hold_across_a_kill_and_a_lost_save_and_end_at_midnight()
    {
        using var stage = WithMail();
        string[] neighbours = [.. Enumerable.Range(0, 11).Select(_ => stage.Meeting.Server.AddResident().Id)];
        Assert.Equal(SendResult.SelfRecipient, Send(stage, Mail.MyUid, ""));
        Assert.Equal(SendResult.Failed, Send(stage, "a/b"));
        Assert.Equal(SendResult.EmptyText, Send(stage, neighbours[0], " \n"));
        Assert.Equal(SendResult.Denied, Send(stage, "nobody"));

        Assert.Equal(SendResult.Sent, Send(stage, neighbours[0], " shit\n" + new string('a', 250)));
        Assert.Equal("****\n" + new string('a', 195), Assert.Single(stage.Meeting.Server.Get($"mail/{neighbours[0]}").Children)["t"].Value);
        Saved.mailSentToToday.Clear();
        Assert.Equal(SendResult.RecipientLimit, Send(stage, neighbours[0]));
        Assert.All(neighbours[1..10], uid => Assert.Equal(SendResult.Sent, Send(stage, uid)));

        stage.Run(0.5);
        stage.Kill();
        stage.RunUntil(static () => Mail.IsAvailable);
        Assert.Equal((0, SendResult.DailyLimit), (Mail.RemainingToday, Send(stage, neighbours[10])));
        stage.Restart(away: TimeSpan.FromDays(1));
        stage.RunUntil(static () => Mail.IsAvailable);
        Assert.Equal((SendResult.Sent, 9), (Send(stage, neighbours[0]), Mail.RemainingToday));
    }

    [Fact]
    public void A_letter_without_an_answer_is_given_up_and_a_late_one_leaves_the_next_draft_alone()
    {
        using var stage = WithMail();
        var (ada, bob) = (stage.Meeting.Server.AddResident().Id, stage.Meeting.Server.AddResident().Id);
        ServerLink.Faults.Lose<ValueRead>();
        Assert.True(Mail.TrySend(ada, "lost", out _));
        Assert.Equal(SendResult.InProgress, Send(stage, bob));
        stage.Run(25);
        Assert.False(Mail.IsSending);

        MailComposePanelUI.Show(ada, "Ada", 0);
        stage.Type("slow");
        ServerLink.Faults.Hold(40);
        stage.Tap("SendLetter");
        stage.Tap("CancelLetter");
        MailComposePanelUI.Show(bob, "Bob", 0);
        stage.Run(1.2);

        Assert.True(Compose.IsOpen);
        Assert.True(stage.Sees(Loc.Get("mail_sent_fmt", "Ada")));
    }

    [Fact]
    public void The_inbox_marks_what_is_new_finds_a_letter_and_is_not_silenced_from_the_future()
    {
        using var stage = WithMail();
        var oldest = stage.PutLetter("ada", "<b>Ada", "first", secondsAgo: 3590);
        for (var i = 0; i < 8; i++)
            stage.PutLetter("bob", "", "more", secondsAgo: 100 - i);
        stage.PutLetter("eve", "Eve", "silence", key: new('z', 20));
        Assert.Equal(9, Mail.UnreadCount);

        MailInboxPanelUI.OpenAtLetter(oldest);
        stage.Run(0.3);
        Assert.Equal(
            (0, Inbox.rowFocusColor, Inbox.rowUnreadColor),
            (Mail.UnreadCount, Rows[^1].Background.Color, Rows[0].Background.Color)
        );
        // She lives in no flat, whatever she says.
        Assert.Equal($"‹b›Ada · {Loc.Get("mail_age_minutes_fmt", 59)}", Rows[^1].HeaderText.Text);
        stage.Click(Rows[^1].ReportButton.Node.Rect.ScreenArea.Centre);
        stage.Click(Rows[^1].DeleteButton.Node.Rect.ScreenArea.Centre);
        stage.Run(0.2);
        var report = Assert.Single(stage.Meeting.Server.Get("chat/reports").Children);
        Assert.Equal(("mail", "ada", "first"), (report["src"].Value, report["u"].Value, report["t"].Value));
        Assert.False(stage.Meeting.Server.Get($"mail/{Mail.MyUid}/{oldest}").Exists);

        Inbox.Close();
        MailInboxPanelUI.OpenAtLetter(oldest);
        stage.Run(0.3);
        Assert.True(stage.Sees(Loc.Get("mail_inbox_not_found")));
        Assert.All(Rows, static row => Assert.Equal(Inbox.rowColor, row.Background.Color));

        Inbox.Close();
        Saved.lastReadMailKey = new('z', 20);
        stage.PutLetter("ada", "Ada", "again");
        stage.RunUntil(static () => Mail.IsUnread(Mail.Letters[^1]), within: 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_double_click_deletes_one_letter_and_blocks_one_sender(bool blocks)
    {
        using var stage = WithMail();
        string[] senders = ["Ann", "Ben", "Cid"];
        for (var i = 0; i < senders.Length; i++)
            stage.PutLetter(senders[i], senders[i], "Hello", secondsAgo: 10 + i);
        MailInboxPanelUI.Show();
        stage.Run(0.5);
        var button = (blocks ? Rows[0].BlockButton : Rows[0].DeleteButton).Node.Rect.ScreenArea.Centre;
        stage.Click(button);
        stage.Click(button);
        stage.Run(0.5);
        Assert.Equal(["Ben", "Cid"], Rows.Select(static row => row.Letter.n));
    }

    [Fact]
    public void The_plain_forms_answer_a_letter_too()
    {
        using var stage = WithMail();
        var ada = stage.Meeting.Server.AddResident();
        stage.PutLetter(ada.Id, "Ada", "hello");
        Inbox.Node.Destroy();
        Compose.Node.Destroy();
        stage.RunFrames(2);

        MailInboxPanelUI.Show();
        stage.Run(0.2);
        stage.Tap("Reply");
        stage.Type("hi");
        stage.Tap("Send");
        stage.Run(0.2);

        Assert.Equal("hi", Assert.Single(ada.Read($"mail/{ada.Id}").Children)["t"].Value);
    }

    [Fact]
    public void In_each_flat_the_mailbox_opens_to_who_stands_before_it_and_the_door_still_lets_him_out()
    {
        using var stage = Stage.NewGame();
        for (var tier = 0; tier < 3; tier++)
        {
            stage.MoveIn(tier);
            Use(Scenes.Find<ApartmentMailboxInteractable>()!);
            Assert.True(Inbox.IsOpen);
            stage.PressAll(Key.Escape);
            Use(Scenes.Find<ApartmentDoorExit>()!);
            stage.PassDoor();
            Assert.False(ApartmentSession.IsInside);
        }

        void Use(Interactable thing)
        {
            var before = thing.Node.ToWorld(new(0, 0, 0.8f));
            stage.WalkTo(before.X, before.Z);
            stage.Run(0.3);
            stage.PressAll(Key.E);
        }
    }

    private static SendResult Send(Stage stage, string to, string text = "hi")
    {
        SendResult? outcome = null;
        if (!Mail.TrySend(to, text, out var error, result => outcome = result))
            return error;
        stage.RunUntil(() => outcome is not null, within: 1);
        return outcome!.Value;
    }
}
