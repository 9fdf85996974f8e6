using System.Text.Json.Nodes;
using Quarnby.Wire;

namespace Quarnby;

/// <summary>
/// Keeps what two players hand over or fight for from doubling and from getting lost. Either game may end, or lose the other, at any
/// moment, so neither can know by itself how it went. A record of the server's decides: the first of the two to write it has said it for
/// both. What is at stake lies in this game's save from before the other hears of it until this game knows that record.
/// </summary>
public sealed class Settlements : Manager<Settlements>, ISaved<List<SettlementSaveData>>
{
    private const float AskPeriod = 1;

    /// <summary>Of play without the server; then each game believes itself.</summary>
    private const float PatienceSeconds = 600;

    private readonly List<Settlement> _open = [];

    public bool HasOpen => _open.Count > 0;

    protected override void Frame()
    {
        if (!HasOpen || LocalPlayerRig.Carry is null)
            return;
        foreach (var one in _open.FindAll(static one => Time.RealNow >= one.askAt))
            Ask(one);
    }

    public void LoadFromSave(List<SettlementSaveData> record)
    {
        _open.Clear();
        _open.AddRange(record.Select(Settlement.Of));
        _open.ForEach(Leave);
    }

    public List<SettlementSaveData> GetSaveData() => [.. _open.Select(static one => one.Saved)];

    /// <summary>Both games come to the same, from the players' ids in the room and a time that their messages tell.</summary>
    public static string RecordOf(int beginner, int other, byte eventCode, int? serverTime)
    {
        var (first, second, now) = (UserOf(beginner), UserOf(other), ServerLink.UnixMilliseconds);
        return first.Length > 0 && second.Length > 0 && serverTime is { } time
            ? $"settlements/{first}/{second}/{now + unchecked(time - (int)now)}-{eventCode}"
            : "";
    }

    /// <summary>Empty for a player who isn't signed in.</summary>
    public static string UserOf(int actor) => Rooms.GetPlayer(actor)?.Properties[MultiplayerProps.ChatUid] as string ?? "";

    /// <summary>For a player who has nothing at stake, but may count the other's goods only if he hasn't taken them back.</summary>
    /// <param name="heard">Gets whether this word was the first.</param>
    public static void Claim(string record, string word, Action<bool> heard)
    {
        if (record.Length == 0)
            heard(true);
        else
            SayFirst(record, Account.UserId, word).Then(() => heard(true), _ => heard(false));
    }

    /// <summary>Call it when the player no longer has what is at stake, and before the other game hears of that.</summary>
    public void Open(Settlement one)
    {
        one.Saved.user = Account.UserId;
        _open.Add(one);
        SaveManager.Instance?.QuickSave();
    }

    /// <summary>Says how it ended, and goes by what the other has said if they were first.</summary>
    public void Settle(Settlement one, string word)
    {
        one.lapsesAt = Time.RealNow + PatienceSeconds;
        if (one.Saved.word != word)
        {
            one.Saved.word = word;
            SaveManager.Instance?.QuickSave();
        }
        Ask(one);
    }

    /// <summary>For a player who was torn away and doesn't know how it ended.</summary>
    public void Leave(Settlement one)
    {
        one.askAt = Time.RealNow + one.LeadSeconds;
        one.lapsesAt = one.askAt + PatienceSeconds;
    }

    /// <summary>For an outcome that is known.</summary>
    /// <returns>Whether the disk has it.</returns>
    public bool End(Settlement one, string outcome)
    {
        if (IsDestroyed || !_open.Remove(one))
            return false;
        using (SaveManager.Instance?.HoldSaves())
            one.Pay(outcome);
        var isSaved = SaveManager.Instance?.QuickSave() == true;
        one.tell.Raise(outcome);
        return isSaved;
    }

    private void Ask(Settlement one)
    {
        one.askAt = Time.RealNow + AskPeriod;
        var (record, user, word) = (one.Saved.record, one.Saved.user, one.Saved.word);
        if (record.Length == 0 || Time.RealNow >= one.lapsesAt)
            End(one, word);
        else if (Account.IsOnline && Account.UserId == user)
            SayFirst(record, user, word).Then(() => End(one, word), refusal => HearOther(one, refusal));
    }

    private static Task<Wire.Done> SayFirst(string record, string user, string word) =>
        Database.Set(record, new JsonObject { ["by"] = user, ["word"] = word });

    private void HearOther(Settlement one, Refusal refusal)
    {
        if (refusal.Code == Refusal.Denied)
            Database
                .Read(one.Saved.record)
                .Then(
                    said =>
                    {
                        if (said["word"].Value is string outcome)
                            End(one, outcome);
                    },
                    refused: null
                );
    }
}
