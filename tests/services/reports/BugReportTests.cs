using Quarnby.Staging;

namespace Quarnby.Tests;

public class BugReportTests
{
    private static readonly string Home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    private static BugReportManager Reports => BugReportManager.Instance!;
    private static BugReportPanelUI Form => BugReportPanelUI.Instance!;

    private static List<StoredValue> Received(Stage stage) => [.. stage.Meeting.Server.Get("bugreport/reports").Children];

    private static Stage SignedIn(bool draw = false)
    {
        var stage = Stage.NewGame(draw: draw, traffic: false, online: true);
        stage.RunUntil(() => Reports.IsAvailable);
        return stage;
    }

    private static void Write(Stage stage, string text)
    {
        stage.Tap("ReportText");
        stage.Type(text);
        stage.Tap("SendReport");
        stage.Run(0.2);
    }

    [Fact]
    public void A_report_reaches_the_server_with_a_picture_of_the_game_and_nothing_private()
    {
        using var stage = SignedIn(draw: true);
        Log.Warning($"Can't read {Home}/save.json, nor write apartmentCodes/482913");
        stage.Tap("BugReportButton");
        stage.Run(0.3);
        Assert.False(stage.Sees("PhoneButton"));
        stage.Tap(Loc.Get("bugreport_cat_stuck"));
        stage.Tap("ReportContact");
        stage.Type(" @ann ");
        Write(stage, "Sank at rig 1");

        var report = Assert.Single(Received(stage));
        Assert.Equal(
            ["Sank at rig 1", "@ann", 2L, (long)PlayerWallet.Instance!.Money, "Game", true],
            new[] { "text", "tg", "cat", "money", "scene", "hasShot" }.Select(field => report[field].Value)
        );
        Assert.Contains("[W] Can't read ~/save.json, nor write apartmentCodes/***\n", (string)report["log"].Value!);
        Assert.DoesNotContain(Home, report.Json);
        var secret = File.ReadAllBytes(Directory.GetFiles(Path.Combine(stage.Folder, "servers"), "*.secret")[0]);
        Assert.DoesNotContain(Convert.ToBase64String(secret), report.Json);
        Assert.DoesNotContain(Convert.ToHexString(secret), report.Json, StringComparison.OrdinalIgnoreCase);

        var jpeg = Convert.FromBase64String((string)stage.Meeting.Server.Get($"bugreport/shots/{report.Key}").Value!);
        var shot = Sprite.FromFile("Shot", jpeg)!;
        Assert.Equal((960, 540), (shot.Width, shot.Height));
        // A blank picture would take a few thousand bytes.
        Assert.InRange(jpeg.Length, 20_000, 180_000);

        stage.Run(1.2);
        Assert.Equal((false, false, true), (Form.IsOpen, Reports.HasPendingShot, stage.Sees("PhoneButton")));
        Form.Open();
        Assert.Equal(("@ann", Loc.Get("bugreport_err_cooldown", Reports.CooldownRemaining)), (Form.tgInput.Text, Form.statusText.Text));
    }

    [Fact]
    public void A_gamepad_sends_one_from_the_phone_with_the_day_and_the_level()
    {
        using var stage = SignedIn();
        stage.OpenApp("App support", byGamepad: true);
        stage.Press(Key.GamepadRightShoulder);
        stage.SelectByGamepad(Form.textInput);
        stage.Press(Key.GamepadSouth);
        foreach (var letter in "STUCK")
        {
            stage.SelectByGamepad(Form.letterKeys.letters[letter - 'A']);
            stage.Press(Key.GamepadSouth);
        }
        stage.Press(Key.GamepadStart);
        stage.Run(0.2);
        var report = Assert.Single(Received(stage));
        Assert.Equal(
            ["Stuck", 2L, (long)GameTimeManager.Instance!.CurrentDay, 1L, false],
            new[] { "text", "cat", "day", "lvl", "hasShot" }.Select(field => report[field].Value)
        );
    }

    [Fact]
    public void What_is_refused_or_lost_says_why_and_can_be_sent_again()
    {
        using var stage = SignedIn();
        string? Send(string text, double wait = 0.2)
        {
            var answers = new List<string?>();
            Reports.Send(7, text, new string('c', 70), attachShot: true, (_, error) => answers.Add(error));
            stage.Run(wait);
            return Assert.Single(answers);
        }

        Assert.Equal(Loc.Get("bugreport_err_short"), Send("  four  "));
        stage.Meeting.Server.Set("bugreport/config/enabled", "false");
        stage.RunUntil(() => !Reports.IsAvailable);
        Assert.Equal(Loc.Get("bugreport_err_offline"), Send("Switched off"));
        stage.Meeting.Server.Set("bugreport/config/enabled", "true");
        stage.RunUntil(() => Reports.IsAvailable);
        ServerLink.Faults.LoseAnswer();
        Assert.Equal(Loc.Get("bugreport_err_send"), Send("Its answer is lost"));

        // The server takes one a minute.
        stage.Run(61);
        Assert.Null(Send(new string('x', 999) + "😀 and more"));
        var report = Received(stage).Single(static one => (string)one["text"].Value! != "Its answer is lost");
        Assert.Equal((999, 64, 4L), (((string)report["text"].Value!).Length, BugReportManager.CachedTgContact.Length, report["cat"].Value));
        Assert.Equal(Loc.Get("bugreport_err_cooldown", 120), Send("Too soon"));
    }

    [Fact]
    public void A_late_answer_leaves_a_new_form_alone_and_the_hud_comes_back()
    {
        using var stage = SignedIn();
        Form.Open();
        stage.Run(0.3);
        ServerLink.Faults.Hold(frames: 100);
        Write(stage, "The first");
        Form.Close();
        Form.Open();
        Form.Open();
        Form.textInput.Text = "The second";
        stage.Run(4);
        Assert.Equal((1, true, "The second"), (Received(stage).Count, Form.IsOpen, Form.textInput.Text));
        Form.Close();
        stage.RunFrames(2);
        Assert.True(stage.Sees("PhoneButton"));
    }

    [Fact]
    public void A_write_that_never_answers_fails()
    {
        using var stage = SignedIn();
        Form.Open();
        stage.Run(0.3);
        ServerLink.Faults.Hold(frames: 1100);
        Write(stage, "Into the void");
        stage.Run(19);
        Assert.False(Form.sendButton.IsInteractable);
        stage.Run(1);
        Assert.Equal((Loc.Get("bugreport_err_send"), true), (Form.statusText.Text, Form.sendButton.IsInteractable));
    }

    [Fact]
    public void The_log_keeps_the_newest_lines_that_fit()
    {
        var log = new RecentLog(size: 20);
        for (var i = 0; i < 30; i++)
            log.HandleLogMessage(LogLevel.Info, $"{i}", null);
        Assert.StartsWith("[I] 10\n", log.BuildLogString(budget: 1000));
        Assert.Equal("[I] 28\n[I] 29\n", log.BuildLogString(budget: 20));

        // The cut would fall into the middle of the home folder's name.
        log.HandleLogMessage(LogLevel.Exception, new string('x', 297) + Home + "/long", "   at First()\n   at Second()");
        Assert.Equal($"[X] {new string('x', 297)}~/l @ at First()\n", log.BuildLogString(budget: 320));
    }
}
