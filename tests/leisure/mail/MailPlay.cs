using System.Text.Json;
using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class MailPlay
{
    public static MailboxManager Mail => MailboxManager.Instance!;
    public static MailInboxPanelUI Inbox => MailInboxPanelUI.Instance!;
    public static MailComposePanelUI Compose => MailComposePanelUI.Instance!;
    public static List<MailRowUI> Rows =>
        [.. Inbox.Node.GetAllInChildren<MailRowUI>().OrderByDescending(static row => row.Letter.key, StringComparer.Ordinal)];

    public static Stage WithMail(bool draw = false)
    {
        var stage = Stage.NewGame(online: true, draw: draw);
        stage.RunUntil(static () => Mail.IsAvailable);
        stage.Run(1.1);
        return stage;
    }

    /// <summary>As the server's operator, past its rules.</summary>
    public static string PutLetter(this Stage stage, string from, string nick, string text, double secondsAgo = 0, string? key = null)
    {
        var sent = stage.Meeting.Server.Now.AddSeconds(-secondsAgo);
        key ??= Resident.KeyAt(sent);
        var letter = new
        {
            f = from,
            n = nick,
            t = text,
            a = "b1-37",
            ts = new DateTimeOffset(sent).ToUnixTimeMilliseconds(),
        };
        stage.Meeting.Server.Set($"mail/{Mail.MyUid}/{key}", JsonSerializer.Serialize(letter));
        stage.RunFrames(2);
        return key;
    }
}
