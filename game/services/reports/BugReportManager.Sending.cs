/*
 * Checks a report, writes it to the database and tells the caller how it ended. Send either
 * refuses with a reason from WhyNot or fixes the form's values in a Report and runs Deliver.
 * Deliver starts the write through TryBeginWrite, waits a limited time for its end, and has
 * Remember start the cooldown on success. The day, level, position and other context come from the
 * last snapshot, so that must be taken before sending.
 */
using System.Text.Json.Nodes;

namespace Quarnby;

public sealed partial class BugReportManager
{
    public const int MaxTgLength = 64;
    public const string TgPrefsKey = "bugreport_tg";

    private const int RecordVersion = 1;
    private const int ShortestText = 5;
    private const float AnswerSeconds = 20;

    public float sendCooldownSeconds = 120;
    public int maxTextLength = 1000;
    public int logMaxTotalChars = 12_000;

    private bool _sendInProgress;
    /// <summary>
    /// Far enough back that the first report meets no cooldown.
    /// </summary>
    private double _lastSendRealtime = -99_999;

    private sealed record Report(string Key, int Category, string Text, string Contact, bool HasShot);

    /// <summary>
    /// With 120 seconds of cooldown, a report sent at 100 leaves 90 at time 130, and 0 from 220 on.
    /// </summary>
    public float CooldownRemaining => (float)Math.Max(0, sendCooldownSeconds - (Time.RealNow - _lastSendRealtime));
    public int MaxTextLength => maxTextLength;
    public static string CachedTgContact => Prefs.GetText(TgPrefsKey);

    internal static string OfflineText => Loc.GetOr("bugreport_err_offline", "Нет соединения — репорты недоступны");
    internal static string SendingText => Loc.GetOr("bugreport_sending", "Отправка...");

    /// <summary>None while a report may be sent.</summary>
    internal string? CooldownText =>
        CooldownRemaining > 0 ? Loc.GetOr("bugreport_err_cooldown", "Подожди {0:0} сек до следующего репорта", CooldownRemaining) : null;

    /// <param name="onDone">Called exactly once: with true, or with false and what to tell the player.</param>
    public void Send(int category, string? text, string? tgContact, bool attachShot, Action<bool, string?>? onDone)
    {
        text = text?.Trim() ?? "";
        if (WhyNot(text) is { } refusal)
        {
            onDone?.Invoke(false, refusal);
            return;
        }
        var contact = (tgContact ?? "").Trim().Cut(MaxTgLength);
        // The key is made here so that the report and its picture can be stored under the same
        // one. Text over the limit is cut, not refused.
        Run(Deliver(new(Database.NewKey(), category, text.Cut(maxTextLength), contact, attachShot && HasPendingShot), onDone));
    }

    private string? WhyNot(string text)
    {
        // The first reason that applies is the one shown. The text comes in trimmed, so spaces
        // around it don't count: four characters are refused, five pass.
        if (!IsAvailable)
            return OfflineText;
        if (_sendInProgress)
            return SendingText;
        return CooldownText ?? (text.Length < ShortestText ? Loc.GetOr("bugreport_err_short", "Опиши проблему чуть подробнее") : null);
    }

    private IEnumerator<Wait> Deliver(Report report, Action<bool, string?>? onDone)
    {
        if (TryBeginWrite(report) is { } write)
        {
            // A write that never answers must not stand in the way of all later ones.
            var deadline = Time.RealNow + AnswerSeconds;
            _sendInProgress = true;
            yield return Wait.Until(() => write.IsCompleted || Time.RealNow >= deadline);
            _sendInProgress = false;
            // At the deadline the write is still incomplete, so it counts as failed; it then has
            // no exception, and the log says "unknown".
            if (write.IsCompletedSuccessfully)
            {
                // Comes before the callback, so the cooldown already runs when the caller hears of
                // the success.
                Remember(report);
                onDone?.Invoke(true, null);
                yield break;
            }
            Log.Warning("[BugReport] Отправка не удалась: " + (write.Exception?.InnerException?.Message ?? "unknown"), this);
        }
        // Reached when the write couldn't begin, failed or ran out of time. No cooldown has
        // started, so the player may try again at once.
        onDone?.Invoke(false, Loc.GetOr("bugreport_err_send", "Не удалось отправить. Проверь соединение."));
    }

    private Task? TryBeginWrite(Report report)
    {
        try
        {
            // Report and picture go into one Update call but under separate paths, so a report can
            // be read without loading its picture.
            List<(string, JsonNode?)> records = [($"bugreport/reports/{report.Key}", RecordOf(report))];
            if (report.HasShot)
                records.Add(($"bugreport/shots/{report.Key}", _pendingShotBase64));
            return Database.Update(records);
        }
        catch (Exception failure)
        {
            Log.Warning("[BugReport] Отправка кинула исключение: " + failure.Message, this);
            // Null lets Deliver treat an exception thrown here like a failed write, so the caller
            // still gets an answer.
            return null;
        }
    }

    /// <summary>
    /// Built when the write begins, so the log reaches up to that moment while the context is as
    /// old as the snapshot. A category outside the known range is clamped: 9 is stored as 4.
    /// </summary>
    private JsonObject RecordOf(Report report) =>
        new()
        {
            ["v"] = RecordVersion,
            ["uid"] = MyUid,
            ["nick"] = CompanyManager.Instance is { IsRegistered: true } company ? company.Data.companyName : "",
            ["tg"] = report.Contact,
            ["cat"] = Math.Clamp(report.Category, 0, CategoryCount - 1),
            ["text"] = report.Text,
            ["day"] = ContextDay,
            ["lvl"] = ContextLevel,
            ["money"] = _ctxMoney,
            ["scene"] = _ctxScene,
            ["pos"] = _ctxPos,
            ["slot"] = _ctxSlot,
            ["fps"] = _ctxFps,
            ["build"] = DeviceFacts.Version,
            ["sv"] = SaveData.CurrentVersion,
            ["lang"] = LocalizationManager.Instance?.CurrentLanguage ?? "",
            ["dev"] = DeviceFacts.Model,
            ["os"] = DeviceFacts.SystemName,
            ["mem"] = DeviceFacts.MemoryMb,
            ["hasShot"] = report.HasShot,
            ["log"] = _recentLog.BuildLogString(logMaxTotalChars),
            ["ts"] = Database.ServerTime,
        };

    private void Remember(Report report)
    {
        _lastSendRealtime = Time.RealNow;
        // An empty contact leaves the one kept earlier, which the form will offer again.
        if (report.Contact.Length > 0)
            Prefs.Keep(TgPrefsKey, report.Contact);
        Note(
            $"Репорт отправлен: {report.Key} (cat={report.Category}, текст {report.Text.Length} симв., скрин={(report.HasShot ? "да" : "нет")})"
        );
    }
}
