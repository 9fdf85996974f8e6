/*
 * Queues scores for the world's boards, sends them one at a time, and watches the player's
 * lifetime earnings so that a changed sum is published. CheckSteps polls the sum, and
 * SubmitNetWorth puts it on the all-time board and then on the weekly one. Every score goes
 * through SubmitScore into the queue, which PumpSteps empties through Send. _pumping keeps a
 * single pump at work, and _lastSubmitted keeps an unchanged sum from being sent again.
 */
using System.Text.Json.Nodes;

namespace Quarnby;

/// <summary>
/// The game's one way to the world's boards. It publishes all that the player has ever earned, and sends every score, one after
/// the other. A callback always comes, with false or none where something failed.
/// </summary>
public sealed partial class CloudLeaderboardService : Manager<CloudLeaderboardService>
{
    /// <summary>
    /// The floor for submitIntervalSeconds in CheckSteps: a setting of 10 still waits 30 seconds.
    /// </summary>
    private const float ShortestSubmitInterval = 30;

    public string leaderboardId = "networth";

    /// <summary>Empty for none. It gets the same sum as the other, and is emptied every week.</summary>
    public string weeklyLeaderboardId = "networth_weekly";
    public float submitIntervalSeconds = 120;
    public float submitSpacingSeconds = 0.3f;
    public bool enableDebugLogs = true;

    private readonly record struct PendingSubmit(string boardId, long score, Action<bool>? onDone);

    private readonly Queue<PendingSubmit> _submitQueue = [];
    /// <summary>
    /// True from the start of a pump until it finds the queue empty. SubmitScore starts a pump only
    /// while this is false, so two never send side by side.
    /// </summary>
    private bool _pumping;

    /// <summary>What every net-worth board has taken.</summary>
    private (long Worth, string? Company, bool IsVip) _lastSubmitted = (long.MinValue, null, false);

    public bool IsAvailable => GameServicesManager.Instance is { IsReady: true };
    public bool HasWeeklyBoard => !string.IsNullOrEmpty(weeklyLeaderboardId);
    public string AllTimeBoardId => leaderboardId;
    public string WeeklyBoardId => weeklyLeaderboardId;
    public int PendingSubmitCount => _submitQueue.Count;

    /// <summary>
    /// None while the service is unavailable, the wallet is absent or the sum is not above zero, so
    /// the callers need only this one test.
    /// </summary>
    private long? WorthToSubmit => IsAvailable && PlayerWallet.Instance is { LifetimeEarned: > 0 and var worth } ? worth : null;

    protected override void Started()
    {
        Listen(CompanyManager.Instance?.OnCompanyRegistered, SubmitUnderNewName);
        Run(CheckSteps());
    }

    /// <summary>None until a company is registered.</summary>
    public static string? LocalCompanyName() =>
        CompanyManager.Instance is { IsRegistered: true, Data.companyName: { Length: > 0 } name } ? name : null;

    /// <summary>What is stored with a score. The server replaces it only together with a better score.</summary>
    public static string BuildMetadata(string? company, bool vip)
    {
        var meta = new JsonObject();
        if (company is not null)
            meta[CompanyKey] = company;
        // The badge is left out only for a company without VIP. With neither a company nor VIP the
        // key is still written, as 0, so the object is never empty.
        if (vip || company is null)
            meta[VipKey] = vip ? 1 : 0;
        return meta.ToJsonString();
    }

    public void SubmitScore(string? boardId, long score, Action<bool>? onDone = null)
    {
        // Nothing is queued here, and the callback runs before this method returns.
        if (string.IsNullOrEmpty(boardId) || !IsAvailable)
        {
            onDone?.Invoke(false);
            return;
        }
        _submitQueue.Enqueue(new(boardId, score, onDone));
        // A running pump reaches the new item by itself, even one queued from a callback, because
        // it looks at the queue again after calling back.
        if (_pumping)
            return;
        _pumping = true;
        Run(PumpSteps());
    }

    public void SubmitNetWorth(long worth)
    {
        // Fixed at the call and recorded only on success. If the company or the badge changes
        // while the scores wait, the record differs from the new state and the next check sends
        // again.
        var submitted = (worth, LocalCompanyName(), VipPerks.PublishBadge);
        SubmitScore(
            leaderboardId,
            worth,
            isTaken =>
            {
                // The weekly score is queued only after the all-time board has taken its own, and
                // its result then decides what is recorded. A failure on either board leaves the
                // old record, so the next check starts with both again.
                if (isTaken && HasWeeklyBoard)
                    SubmitScore(weeklyLeaderboardId, worth, Record);
                else
                    Record(isTaken);
            }
        );

        void Record(bool isTaken) => _lastSubmitted = isTaken ? submitted : _lastSubmitted;
    }

    private static void Warn(string line) => Log.Warning($"[CloudLeaderboard] {line}");

    /// <summary>
    /// Sends at once, without the comparison in CheckNetWorth, so a new name does not wait for the
    /// next check.
    /// </summary>
    private void SubmitUnderNewName(CompanyData company)
    {
        if (WorthToSubmit is { } worth)
            SubmitNetWorth(worth);
    }

    private IEnumerator<Wait> CheckSteps()
    {
        // The save is applied after this starts; a check before that would find nothing, and the next is minutes away.
        yield return Wait.Until(() => WorthToSubmit is not null);
        while (true)
        {
            CheckNetWorth();
            yield return Wait.RealSeconds(Math.Max(ShortestSubmitInterval, submitIntervalSeconds));
        }
    }

    private void CheckNetWorth()
    {
        var (company, isVip) = (LocalCompanyName(), VipPerks.PublishBadge);
        // Sum, company and badge are compared together, and a difference in any one of them is
        // enough to send.
        if (WorthToSubmit is not { } worth || _lastSubmitted == (worth, company, isVip))
            return;
        // Equal once the badge is flipped means that only the badge has changed; this serves the
        // log line alone.
        if (_lastSubmitted == (worth, company, !isVip))
            Note(
                "VIP-отметка сменилась — пере-отправка той же суммы; на бордах «Keep best» metadata обновится, когда результат станет лучше."
            );
        SubmitNetWorth(worth);
    }

    private IEnumerator<Wait> PumpSteps()
    {
        while (_submitQueue.TryDequeue(out var next))
        {
            // Null stands for no answer yet. Send may answer within the call, and then the wait
            // below is already fulfilled.
            bool? isTaken = null;
            Send(next, result => isTaken = result);
            yield return Wait.Until(() => isTaken is not null);
            next.onDone.Raise(isTaken is true);
            // Tested after the callback, which may itself have queued a score. Three queued scores
            // get two pauses, with none after the last.
            if (submitSpacingSeconds > 0 && _submitQueue.Count > 0)
                yield return Wait.RealSeconds(submitSpacingSeconds);
        }
        _pumping = false;
    }

    private void Send(PendingSubmit item, Action<bool> onDone)
    {
        // SubmitScore tested this when the item was queued; this test covers the time it has
        // waited since.
        if (!IsAvailable)
        {
            Note($"Отправка в {item.boardId} пропущена: сервис недоступен");
            onDone(false);
            return;
        }
        // Read at sending, so a score that has waited carries the company and badge of this
        // moment.
        var (company, isVip) = (LocalCompanyName(), VipPerks.PublishBadge);
        Boards
            .AddScore(item.boardId, item.score, BuildMetadata(company, isVip))
            .Then(
                () =>
                {
                    Note($"Очки отправлены: {item.boardId} = {item.score} (компания: {company ?? "—"}, VIP: {(isVip ? "да" : "нет")})");
                    onDone(true);
                },
                refusal =>
                {
                    Warn($"Отправка в {item.boardId} не удалась: {refusal.Reason}");
                    onDone(false);
                }
            );
    }

    private void Note(string line)
    {
        if (enableDebugLogs)
            Log.Info($"[CloudLeaderboard] {line}");
    }
}
