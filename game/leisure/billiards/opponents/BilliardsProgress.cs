namespace Quarnby;

/// <summary>The player's record at the pool tables, which is edited in place in the save document.</summary>
public static class BilliardsProgress
{
    private const float SaveDelay = 1;

    /// <summary>Stands in while no document is loaded, and is never saved.</summary>
    private static BilliardsSaveData? s_fallback;

    public static BilliardsSaveData Data => SaveManager.Instance?.CurrentData is { } data ? data.billiards ??= new() : s_fallback ??= new();

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_fallback = null;

    /// <summary>Made when it is first asked for.</summary>
    public static BilliardNpcRecord GetNpc(string? npcId)
    {
        var id = string.IsNullOrEmpty(npcId) ? "unknown" : npcId;
        if (Data.npcs.Find(record => record.npcId == id) is { } known)
            return known;
        Data.npcs.Add(new() { npcId = id });
        return Data.npcs[^1];
    }

    public static void RecordGame(string? npcId, bool won, int profit)
    {
        var (data, opponent) = (Data, GetNpc(npcId));
        data.gamesPlayed++;
        data.moneyNet += profit;
        data.winStreak = won ? data.winStreak + 1 : 0;
        if (won)
        {
            data.gamesWon++;
            data.bestWinStreak = Math.Max(data.bestWinStreak, data.winStreak);
            data.biggestWin = Math.Max(data.biggestWin, profit);
            opponent.wins++;
        }
        else
            opponent.losses++;
        RequestSave();
    }

    public static void RequestSave() => SaveManager.Instance?.RequestDeferredSave(SaveDelay);

    /// <summary>The last run ended between paying and the first shot.</summary>
    internal static void ReturnUnplayedStake(SaveData data)
    {
        if (data.billiards is not { unplayedStake: > 0 and var stake } || PlayerWallet.Instance is not { } wallet)
            return;
        data.billiards.unplayedStake = 0;
        wallet.AddMoneyUntracked(stake);
    }
}
