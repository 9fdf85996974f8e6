/*
 * Erases the main save slot, or makes the save look older so that income earned while away can be
 * tested. Rewinding changes the timestamp in the save, and GetTimestampStatus reads the file again
 * to show its age. According to the messages logged, a wipe or a rewind blocks saving until
 * restart, so either belongs at the end of a session. The offline income test goes straight to its
 * manager and needs no rewind.
 */
namespace Quarnby;

// The saved game, and pretending to have been away from it.
public sealed partial class DebugManager
{
    /// <summary>
    /// Both are in seconds, the unit of the save's timestamp. They size the rewinds and also split
    /// an age into hours and minutes.
    /// </summary>
    private const int Minute = 60,
        Hour = 3600;

    private DebugCommand[] SaveCommands() =>
        [
            new(
                "🧹 ПОЛНЫЙ ВАЙП (лок+облако)",
                FullSaveWipe,
                "Удаляет слот целиком: файл, .backup/.backup2, облачную копию. Сейвы блокируются до перезапуска. Подожди пару секунд (облако) и выйди из Play"
            ),
        ];

    private DebugCommand[] AbsenceCommands() =>
        [
            new(
                "Rewind Timestamp -10m",
                () => RewindSaveTimestamp(10 * Minute),
                "Откатить timestamp сейва на 10 минут назад",
                GetTimestampStatus
            ),
            new("Rewind Timestamp -1h", () => RewindSaveTimestamp(Hour), "Откатить timestamp сейва на 1 час назад", GetTimestampStatus),
            new(
                "Rewind Timestamp -3h",
                () => RewindSaveTimestamp(3 * Hour),
                "Откатить timestamp сейва на 3 часа назад (превышает кеп 2ч)",
                GetTimestampStatus
            ),
            new("Test Offline Income NOW", TestOfflineIncomeNow, "Откатить timestamp и перезагрузить сейв для теста Welcome Back"),
        ];

    private void FullSaveWipe()
    {
        if (!Found(SaveManager.Instance, out var saves))
            return;
        saves.DeleteSlot(SaveManager.MainSlotId);
        Log(
            "🧹 Слот 'main' стёрт: файл + бэкапы + облако. Подожди пару секунд (облачное удаление) и выйди из Play — следующий запуск начнёт новую игру."
        );
    }

    /// <summary>
    /// DebugRewindTimestamp returns the timestamp from before the change, or null if the save can't
    /// be read. A rewind of 600 from 5000 logs 10 minutes, was 5000, now 4400. A missing file is
    /// tested first to give it a message of its own.
    /// </summary>
    private void RewindSaveTimestamp(int seconds)
    {
        if (!Found(SaveManager.Instance, out var saves))
            return;
        if (!saves.HasSaveFile)
            LogError("Файл сейва не найден!");
        else if (saves.DebugRewindTimestamp(seconds) is { } before)
            Log(
                $"Timestamp откачен на {seconds / Minute} мин. Было: {before}, стало: {before - seconds}\nСейвы заблокированы до перезапуска."
            );
        else
            LogError("Файл сейва не читается!");
    }

    private void TestOfflineIncomeNow()
    {
        if (!Found(OfflineIncomeManager.Instance, out var income))
            return;
        income.DebugForceOfflineIncome(Hour);
        Log("Принудительный расчёт офлайн-дохода (1 час). Проверьте что вышки запущены!");
    }

    private static string GetTimestampStatus()
    {
        if (SaveManager.Instance is not { } saves)
            return NoValue;
        if (!saves.HasSaveFile)
            return "No save";
        if (new SlotFile(saves.SaveFilePath).Read(out _) is not { } saved)
            return "Error";
        var age = (long)(Time.UtcNow - DateTime.UnixEpoch).TotalSeconds - saved.timestamp;
        // The cases rely on their order, each starting where the last one ended. An age of 59
        // gives "59s ago" and 90 gives "1m ago". For 7500 the hours are 7500 / 3600 = 2, the
        // remainder 300 / 60 = 5, hence "2h 5m ago". A timestamp ahead of the clock is negative
        // and caught first.
        return age switch
        {
            < 0 => "FUTURE!",
            < Minute => $"{age}s ago",
            < Hour => $"{age / Minute}m ago",
            _ => $"{age / Hour}h {age % Hour / Minute}m ago",
        };
    }
}
