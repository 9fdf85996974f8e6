using static Quarnby.CasinoManager;
using static Quarnby.DebugManager;

namespace Quarnby;

/// <summary>Lets the developer's console enter the casino, sit down, hurry the tables and change the chips.</summary>
public sealed class CasinoDebugCommands : Component
{
    public const string Category = "🎰 Казино";

    private static readonly (string Name, Action Act, string About)[] Commands =
    [
        ("Войти в казино", EnterHall, "CasinoZone.Enter(): аддитивная сцена зала и общая комната CAS-{id}-{shard}"),
        ("Выйти из казино", LeaveHall, "ApartmentInteriorLoader.Exit(): возврат к дверям, выгрузка зала, назад в публичную комнату"),
        ("Рулетка: сесть за первый стол", SitAtRoulette, "RoulettePanelUI.Show(первый RouletteTable в загруженных сценах)"),
        (
            "Рулетка: докрутить таймер фазы",
            static () => Hurry<RouletteTable>(static table => table.DebugSkipTimer(), "Таймер фазы обнулён у столов: "),
            "RouletteTable.DebugSkipTimer(): локально считает фазу истёкшей → клиент двигает раунд сам"
        ),
        ("Блэкджек: сесть за первый стол", SitAtBlackjack, "BlackjackPanelUI.Show(первый BlackjackTable в загруженных сценах)"),
        (
            "Блэкджек: пропустить паузы",
            static () => Hurry<BlackjackTable>(static table => table.DebugSkipTimer(), "Паузы раздачи/дилера пропущены у столов: "),
            "BlackjackTable.DebugSkipTimer(): следующая карта / конец показа результата — сразу"
        ),
        (
            "Фишки: +10 000",
            static () => ChangeChips(static wallet => wallet.AddChips(10_000)),
            "PlayerWallet.AddChips(10000) — только для отладки: в игре фишки приходят ежедневной выдачей и выигрышем"
        ),
        ("Фишки: обнулить баланс", static () => ChangeChips(static wallet => wallet.SetChips(0)), "PlayerWallet.SetChips(0)"),
        ("Ежедневные фишки: выдать заново", GrantAgain, "Сбрасывает chipsGrantDay и вызывает TryGrantDailyChips()"),
        (
            "Касса → 0 (вернуть фишки, зачислить выигрыш)",
            static () => CasinoManager.Instance?.FlushAll("дебаг"),
            "CasinoManager.FlushAll: stakeOnTable → баланс фишек, pendingPayout → баланс фишек"
        ),
    ];

    protected override void Started()
    {
        if (DebugManager.Instance is not { } console || CasinoManager.Instance is null)
            return;
        foreach (var (name, act, about) in Commands)
            console.RegisterCommand(Category, new DebugCommand(name, act, about, Status));
    }

    private static void EnterHall()
    {
        if (CasinoZone.Instance is { } zone)
            zone.Enter();
        else
            Say("Казино нет в сцене (тул «Casino → 4»)");
    }

    private static void LeaveHall()
    {
        RoulettePanelUI.Hide();
        BlackjackPanelUI.Hide();
        if (CasinoSession.IsInside && ApartmentInteriorLoader.Instance is { } loader)
            loader.Exit();
        else
            Say("Вы не в казино");
    }

    private static void SitAtRoulette()
    {
        if (Scenes.Find<RouletteTable>() is { } table)
            RoulettePanelUI.Show(table);
        else
            Say("Столов рулетки нет (зайдите в казино / тул «Casino → 5»)");
    }

    private static void SitAtBlackjack()
    {
        if (Scenes.Find<BlackjackTable>() is { } table)
            BlackjackPanelUI.Show(table);
        else
            Say("Столов блэкджека нет (зайдите в казино / тул «Casino → 5b»)");
    }

    private static void Hurry<T>(Action<T> skip, string report)
        where T : Component
    {
        var tables = Scenes.FindAll<T>();
        tables.ForEach(skip);
        Say(report + tables.Count);
    }

    private static void ChangeChips(Action<PlayerWallet> change)
    {
        if (PlayerWallet.Instance is not { } wallet)
        {
            Say("PlayerWallet нет");
            return;
        }
        change(wallet);
        Say("Фишки: " + FormatChips(wallet.Chips));
    }

    private static void GrantAgain()
    {
        CasinoManager.Instance?.Data.chipsGrantDay = "";
        if (CasinoManager.Instance?.TryGrantDailyChips() != true)
            Say(
                "Выдача не прошла: казино выключено, FTUE не пройден, слот не загружен, время не подтверждено сервером (нет сети) или casinoDailyChips = 0"
            );
    }

    private static string Status()
    {
        if (CasinoManager.Instance is not { } casino)
            return "CasinoManager нет";
        var where = CasinoSession.IsInside ? "в зале " + CasinoSession.CasinoId : "снаружи";
        var gift = casino.DailyChipsGrantedToday ? "выдача сегодня получена" : "выдача сегодня НЕ получена";
        return $"{where} · фишек {FormatChips(casino.Chips)} · на столе {FormatChips(casino.StakeOnTable)}"
            + $" · к зачислению {FormatChips(casino.PendingPayout)} · {gift} · раундов {casino.Stats.roundsPlayed} (побед {casino.Stats.roundsWon})";
    }

    private static void Say(string message)
    {
        if (HudHintToastUI.Instance is { } toast)
            toast.Show(message);
        else
            Log.Info("[CasinoDebug] " + message);
    }
}
