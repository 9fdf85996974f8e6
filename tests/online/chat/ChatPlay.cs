using System.Text.Json.Nodes;
using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class ChatPlay
{
    public static ChatManager Chat => ChatManager.Instance!;

    /// <summary>A new game whose chat is ready.</summary>
    public static Stage NewGame(bool draw = false)
    {
        var stage = Stage.NewGame(online: true, draw: draw);
        stage.RunUntil(static () => Chat.IsAvailable);
        // Until then an Enter counts as one too many.
        stage.Run(1);
        return stage;
    }

    /// <summary>Another player writes; the game shows it when this returns.</summary>
    public static void Say(
        this Stage stage,
        Resident author,
        string name,
        string text,
        ChatManager.ChatMessage? to = null,
        bool isVip = false
    )
    {
        var key = author.Post(stage.Now, name, text, to, isVip);
        stage.RunUntil(() => Chat.Messages is [.., var last] && last.key == key, within: 5);
        stage.RunFrames(2);
    }

    /// <returns>The message's key.</returns>
    public static string Post(
        this Resident author,
        DateTime now,
        string name,
        string text,
        ChatManager.ChatMessage? to = null,
        bool isVip = false
    )
    {
        var line = new JsonObject
        {
            ["u"] = author.Id,
            ["n"] = name,
            ["t"] = text,
            ["ts"] = new DateTimeOffset(now).ToUnixTimeMilliseconds(),
        };
        if (to is not null)
        {
            line["rk"] = to.key;
            line["ru"] = to.u;
            line["rn"] = to.n;
            line["rt"] = ChatManager.MakeReplySnippet(to.t);
        }
        if (isVip)
            line["v"] = 1;
        var key = Resident.KeyAt(now);
        author.Link.Ask(new Wire.UpdateRecords(new() { [$"chat/global/{key}"] = line.ToJsonString() }));
        return key;
    }
}
