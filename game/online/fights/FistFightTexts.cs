/*
 * Builds the duel's messages to the player, each from a key with a Russian text beside it. Refusal
 * words the reason that came with a declined challenge, and Result words the ending, calling
 * itself to add the victory text when the opponent gave up or left.
 */
using static Quarnby.FistFightManager;

namespace Quarnby;

internal static class FistFightTexts
{
    public static string NoMoney => Loc.GetOr("ff_err_no_money", "Недостаточно денег для ставки");
    public static string OnFootOnly => Loc.GetOr("ff_err_on_foot", "Драться можно только пешком");
    public static string Cancelled => Loc.GetOr("ff_toast_cancelled", "Бой отменён");

    /// <summary>
    /// Without a wallet the balance reads 0, the same amount that CanPay then reckons with.
    /// </summary>
    public static string Balance() => Loc.GetOr("ff_dlg_balance", "Ваш баланс: {0}", Dollars.Of(PlayerWallet.Instance?.Money ?? 0));

    public static string OldClient(int actor) =>
        Loc.GetOr("ff_err_old_client", "У {0} старая версия игры — пусть обновится", MultiplayerConnector.NickOf(actor));

    public static string NewClient(int actor) =>
        Loc.GetOr("ff_err_new_client", "У {0} новее версия игры — обновитесь", MultiplayerConnector.NickOf(actor));

    /// <summary>
    /// The reason is a byte from the other game, so a value with no arm of its own still gets a
    /// text and reads as a plain refusal.
    /// </summary>
    public static string Refusal(byte reason, string nick) =>
        reason switch
        {
            ReasonBusy => Loc.GetOr("ff_toast_busy", "{0} сейчас занят", nick),
            ReasonNoMoney => Loc.GetOr("ff_toast_they_no_money", "У {0} не хватает денег на ставку", nick),
            ReasonTimeout => Loc.GetOr("ff_toast_no_answer", "{0} не ответил на вызов", nick),
            ReasonVersion => Loc.GetOr("ff_toast_version_out", "У {0} другая версия игры — бой невозможен", nick),
            _ => Loc.GetOr("ff_toast_declined", "{0} отказался от боя", nick),
        };

    /// <summary>
    /// A win shows both stakes and a loss only the player's own: with a stake of 50,
    /// OpponentForfeit gives the surrender text followed by a win of 100, while a knockout shows
    /// 50. The doubling is done in long because a stake above 1,073,741,823 would overflow an int.
    /// The last two arms take whatever ending is left, so they must stay last.
    /// </summary>
    public static string Result(Ending ending, int stake, string nick) =>
        (ending, HasStake: stake > 0) switch
        {
            (Ending.OpponentForfeit, _) => Loc.GetOr("ff_result_they_forfeit", "{0} сдался. ", nick) + Result(Ending.Win, stake, nick),
            (Ending.OpponentLeft, _) => Loc.GetOr("ff_result_they_left", "{0} сбежал. ", nick) + Result(Ending.Win, stake, nick),
            (Ending.Win, true) => Loc.GetOr("ff_result_win_money", "ПОБЕДА! +${0}", 2L * stake),
            (Ending.Win, false) => Loc.GetOr("ff_result_win", "ПОБЕДА!"),
            (Ending.Draw, true) => Loc.GetOr("ff_result_draw_money", "НИЧЬЯ — ставка возвращена"),
            (Ending.Draw, false) => Loc.GetOr("ff_result_draw", "НИЧЬЯ"),
            (Ending.SelfForfeit, true) => Loc.GetOr("ff_result_forfeit_money", "Вы сдались. −${0}", stake),
            (Ending.SelfForfeit, false) => Loc.GetOr("ff_result_forfeit", "Вы сдались"),
            (_, true) => Loc.GetOr("ff_result_lose_money", "НОКАУТ. −${0}", stake),
            (_, false) => Loc.GetOr("ff_result_lose", "НОКАУТ"),
        };
}
