/*
 * Builds rows for the debug console and holds the actions behind them. A row carries a label, an
 * action and a description, and some rows add a function that returns status text. An action
 * typically obtains its manager through Found, returns when there is none, then acts on that
 * manager and logs the state read back from it. The status readers take a quieter path: they test
 * Instance themselves and give NoValue when it is null. The balances, prices, company data and
 * ranks live in the managers, so nothing has to be kept in step here.
 */
namespace Quarnby;

// Money, gems, the price of crude, the company and its rank.
public sealed partial class DebugManager
{
    private const int TestPurchaseGems = 10;

    /// <summary>
    /// The Loc texts are looked up while the array is built, whereas GetCurrentMoney is passed as a
    /// function, so the balance is read whenever that function is called. Only the first row
    /// carries it, as one reading serves the group.
    /// </summary>
    private DebugCommand[] MoneyCommands() =>
        [
            new("+$15,000", () => AddMoney(15_000), Loc.Get("debug_add_money_1k"), GetCurrentMoney),
            new("+$150,000", () => AddMoney(150_000), Loc.Get("debug_add_money_10k")),
            new("+$1,500,000", () => AddMoney(1_500_000), Loc.Get("debug_add_money_100k")),
            new(Loc.Get("debug_reset_money"), () => SetMoney(0), Loc.Get("debug_reset_money_desc")),
            new(Loc.Get("debug_millionaire"), () => SetMoney(15_000_000), Loc.Get("debug_millionaire_desc")),
        ];

    private DebugCommand[] GemCommands() =>
        [
            new(Loc.Get("debug_add_gems_10"), () => AddGems(10), Loc.Get("debug_add_gems_10_desc"), GetCurrentGems),
            new(Loc.Get("debug_add_gems_100"), () => AddGems(100), Loc.Get("debug_add_gems_100_desc")),
            new(Loc.Get("debug_add_gems_1000"), () => AddGems(1000), Loc.Get("debug_add_gems_1000_desc")),
            new(Loc.Get("debug_reset_gems"), () => SetGems(0), Loc.Get("debug_reset_gems_desc")),
            new(Loc.Get("debug_test_popup"), TestGemConfirmPopup, Loc.Get("debug_test_popup_desc")),
        ];

    private DebugCommand[] PriceCommands() =>
        [new(Loc.Get("debug_price_info"), ShowPriceInfo, Loc.Get("debug_price_info_desc"), GetCurrentOilPrice)];

    private DebugCommand[] CompanyCommands() =>
        [
            new(Loc.Get("debug_open_registration"), OpenCompanyRegistration, Loc.Get("debug_open_registration_desc"), GetCompanyStatus),
            new(Loc.Get("debug_reset_registration"), ResetCompanyRegistration, Loc.Get("debug_reset_registration_desc")),
        ];

    private DebugCommand[] LeaderboardCommands() =>
        [
            new(Loc.Get("debug_refresh_leaderboard"), RefreshLeaderboard, Loc.Get("debug_refresh_leaderboard_desc"), GetLeaderboardStatus),
            new("+$50,000", () => AddMoneyForRating(50_000), Loc.Get("debug_add_money_rating")),
            new("+$500,000", () => AddMoneyForRating(500_000), Loc.Get("debug_add_money_rating_big")),
            new(Loc.Get("debug_reset_leaderboard"), ResetLeaderboard, Loc.Get("debug_reset_leaderboard_desc")),
        ];

    /// <summary>
    /// Uses the untracked way of adding, so this money takes a different route from
    /// AddMoneyForRating. The balance in the log is read after the change.
    /// </summary>
    private void AddMoney(int amount)
    {
        if (!Found(PlayerWallet.Instance, out var wallet))
            return;
        wallet.AddMoneyUntracked(amount);
        Log($"Добавлено ${amount}. Баланс: ${wallet.Money}");
    }

    /// <summary>
    /// Reaches the target by moving only the difference, through the wallet's own add and spend
    /// calls. With 20,000 in the wallet and a target of 15,000,000 it adds 14,980,000; with a
    /// target of 0 it spends 20,000. An equal balance takes neither branch and is only logged.
    /// </summary>
    private void SetMoney(int target)
    {
        if (!Found(PlayerWallet.Instance, out var wallet))
            return;
        if (target > wallet.Money)
            wallet.AddMoneyUntracked(target - wallet.Money);
        else if (target < wallet.Money)
            wallet.TrySpendMoney(wallet.Money - target);
        // Logs the wallet's real balance instead of the target, so the line tells what the calls
        // above achieved.
        Log($"Баланс установлен: ${wallet.Money}");
    }

    private void AddGems(int amount)
    {
        if (!Found(PlayerWallet.Instance, out var wallet))
            return;
        wallet.AddGems(amount);
        Log($"Добавлено {amount} слитков. Баланс: {wallet.Gems}");
    }

    private void SetGems(int amount)
    {
        if (!Found(PlayerWallet.Instance, out var wallet))
            return;
        wallet.SetGems(amount);
        Log($"Слитки установлены: {wallet.Gems}");
    }

    /// <summary>
    /// The result arrives through one of two callbacks, for confirm and for cancel. This method
    /// takes no gems from the wallet itself, and the callbacks only log.
    /// </summary>
    private void TestGemConfirmPopup()
    {
        if (!Found(HardCurrencyConfirmUI.Instance, out var question, "HardCurrencyConfirmUI не найден на сцене!"))
            return;
        question.Show(
            Loc.Get("debug_test_purchase_title"),
            Loc.Get("debug_test_purchase_desc"),
            TestPurchaseGems,
            () => Log("✅ Попап: подтверждено, слитки списаны"),
            () => Log("❌ Попап: отменено")
        );
    }

    private void ShowPriceInfo()
    {
        if (Found(OilPriceManager.Instance, out var prices))
            Log(
                $"Цена: ${prices.GetCurrentPricePerUnit()}/ед. | Тренд: {prices.CurrentTrend} | Спрос: {(prices.IsHighDemand ? "ВЫСОКИЙ" : "норм")}"
            );
    }

    /// <summary>
    /// Prefers the scene's trigger and turns to the panel only when no trigger exists. Both
    /// searches include inactive objects, so a hidden trigger or panel is still found. On the panel
    /// route the log line comes when registration completes, not when the panel opens.
    /// </summary>
    private void OpenCompanyRegistration()
    {
        if (Scenes.Find<CompanyRegistrationTrigger>(evenInactive: true) is { } trigger)
        {
            trigger.ForceOpenRegistration();
            Log("Панель регистрации открыта");
        }
        else if (
            Found(
                Scenes.Find<CompanyRegistrationPanelUI>(evenInactive: true),
                out var panel,
                "CompanyRegistrationTrigger и Panel не найдены!"
            )
        )
            panel.Open(() => Log("Регистрация завершена"), null);
    }

    private void ResetCompanyRegistration()
    {
        if (!Found(CompanyManager.Instance, out var company))
            return;
        company.ResetCompanyData();
        Log("Данные компании сброшены");
    }

    private void RefreshLeaderboard()
    {
        if (!Found(LeaderboardManager.Instance, out var board))
            return;
        // Must come before the log, which reads the rank and net worth that this update leaves
        // behind.
        board.ForceUpdate();
        Log($"Рейтинг обновлён. Ранг: #{board.PlayerRank}, Капитализация: ${board.PlayerNetWorth:N0}");
    }

    /// <summary>Unlike <see cref="AddMoney"/>, this counts as earned.</summary>
    private void AddMoneyForRating(int amount)
    {
        if (!Found(PlayerWallet.Instance, out var wallet))
            return;
        wallet.AddMoney(amount);
        Log($"Добавлено ${amount:N0} (трекается в рейтинг)");
        // Runs after the money is added so that the update can take it in. The wallet is required
        // here but the leaderboard is optional: without one the money stays added and this step is
        // skipped.
        LeaderboardManager.Instance?.ForceUpdate();
    }

    private void ResetLeaderboard()
    {
        if (!Found(LeaderboardManager.Instance, out var board))
            return;
        board.ResetData();
        Log("Рейтинг сброшен. Конкуренты сгенерированы заново.");
    }

    private static string GetCurrentMoney() => PlayerWallet.Instance is { } wallet ? Dollars.Of(wallet.Money) : NoValue;

    private static string GetCurrentGems() => PlayerWallet.Instance is { } wallet ? Loc.Get("debug_gems_status", wallet.Gems) : NoValue;

    private static string GetCurrentOilPrice() => OilPriceManager.Instance is { } prices ? $"${prices.GetCurrentPricePerUnit()}" : NoValue;

    /// <summary>
    /// The order of the cases matters. Null covers both a missing manager and missing data. The
    /// unregistered case precedes the name, so a name stored before registration is not shown. A
    /// registered company with a null or empty name falls to the last case, which gives a general
    /// text.
    /// </summary>
    private static string GetCompanyStatus() =>
        CompanyManager.Instance?.Data switch
        {
            null => NoValue,
            { isRegistered: false } => Loc.Get("debug_company_not_registered"),
            { companyName: { Length: > 0 } name } => name,
            _ => Loc.Get("debug_company_registered"),
        };

    private static string GetLeaderboardStatus() =>
        LeaderboardManager.Instance is { } board ? $"#{board.PlayerRank} | ${board.PlayerNetWorth:N0}" : NoValue;
}
