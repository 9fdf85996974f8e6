/*
 * Fills the chat with six rounds of a VIP message and a short reply to it, then opens the panel
 * with a reply begun to the oldest message.
 */
using Quarnby.Staging;
using static Quarnby.Tests.ChatPlay;

namespace Quarnby.Tests;

public sealed class ChatWindow : WindowSample<ChatPanelUI>
{
    public override Func<Stage> OwnStage => static () => NewGame();

    public override void Fill(Stage stage)
    {
        var (ada, bob) = (stage.Meeting.Server.AddResident(), stage.Meeting.Server.AddResident());
        for (var i = 1; i < 7; i++)
        {
            stage.Say(ada, "7007", $"{i} × 250", isVip: true);
            // The last message is Ada's from just above, so her turn must come first.
            stage.Say(bob, "42", "+1", to: Chat.Messages[^1]);
        }
    }

    public override void Open(Stage stage)
    {
        Panel.Open();
        Panel.Rows[^1].rowButton.Click();
        Panel.BeginReply(Chat.Messages[0]);
    }
}
