/*
 * Sends a letter to a second player and has her answer, each side waiting until the other's letter
 * has arrived.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

// A letter to a neighbour, and her answer.
internal partial class CareerPlayer
{
    private static MailboxManager Mail => MailboxManager.Instance!;

    private void WriteToNeighbour()
    {
        using var vera = stage.Meet("Vera");
        var (own, hers) = (Mail.MyUid, vera.Ask(static () => Mail.MyUid));
        Must(Mail.TrySend(hers, "A fine view from here.", out var refusal), "write a letter", $"{refusal}");
        // Waits for exactly one unread letter, so her box must have none before.
        stage.RunUntil(() => vera.Ask(static () => Mail.UnreadCount) == 1);
        vera.Do(() => Mail.TrySend(own, "Come and see mine!", out _));
        stage.RunUntil(static () => Mail.UnreadCount == 1);
        Mail.MarkAllRead();
        Skip(2 * WindowSeconds);
    }
}
