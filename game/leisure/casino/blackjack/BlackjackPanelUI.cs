/*
 * Connects the buttons, chips and gamepad keys of the panel to one BlackjackTable and redraws from
 * that table's signals. Show opens the panel only for a live table; SitDown seats the player
 * there, and GetUp has the table leave, which also settles an open round. Each action is a call to
 * the table, whose answer and deny text go on to Answer together with a sound. Changes of phase
 * and of cards both lead to Refresh, so no action has to redraw by itself.
 */
using static Quarnby.BlackjackTable;

namespace Quarnby;

/// <summary>The screen of a blackjack table. It holds nothing of the game: it passes actions on and shows what the table says.</summary>
public sealed partial class BlackjackPanelUI : CasinoPanel<BlackjackPanelUI, BlackjackTable>
{
    public const string PrefabResourcePath = "UI/BlackjackPanel";
    private const float LeaveConfirmSeconds = 2;

    public Node chipsRoot = null!,
        betButtonsRoot = null!,
        playButtonsRoot = null!;
    public Button clearButton = null!,
        rebetButton = null!,
        dealButton = null!,
        hitButton = null!,
        standButton = null!,
        doubleButton = null!,
        splitButton = null!;

    private readonly SecondTap _leave = new();

    protected override void Prepare()
    {
        // Every action has a key of its own, so there is no selection to move.
        window.modal.KeepsArrows = true;
        Listen(clearButton.Clicked, OnClear);
        Listen(rebetButton.Clicked, OnRebet);
        Listen(dealButton.Clicked, OnDeal);
        Listen(hitButton.Clicked, OnHit);
        Listen(standButton.Clicked, OnStand);
        Listen(doubleButton.Clicked, OnDouble);
        Listen(splitButton.Clicked, OnSplit);
    }

    public static void Show(BlackjackTable? table)
    {
        if (table.Live is { } found)
            Ensure(PrefabResourcePath)?.Open(found);
    }

    public override void OnChip(int index)
    {
        // The chip is selected in any phase, so the next stake can be chosen while a round still
        // runs. Only the bet itself needs an idle table.
        SelectChip(index);
        if (Table.CurrentPhase != Phase.Idle)
            return;
        if (Table.AddBet(SelectedValue, out var deny))
            GameSfx.Play2D("ui_click", 0.8f);
        else
            Refuse(deny);
    }

    public void OnClear() => Answer(Table.ClearBet(), null, "ui_cancel", 0.8f);

    public void OnRebet() => Answer(Table.Rebet(out var deny), deny, "ui_confirm", 0.8f);

    public void OnDeal() => Answer(Table.Deal(out var deny), deny, "ui_confirm", 1);

    public void OnHit() => Answer(Table.Hit(), null, "ui_click", 0.8f);

    public void OnStand() => Answer(Table.Stand(), null, "ui_confirm", 0.8f);

    public void OnDouble() => Answer(Table.DoubleDown(out var deny), deny, "ui_confirm", 1);

    public void OnSplit() => Answer(Table.Split(out var deny), deny, "ui_confirm", 1);

    protected override void SitDown()
    {
        // A first tap from an earlier sitting must not count as half of a new confirmation.
        _leave.Disarm();
        Table.Sit();
        Table.SetTableCameraActive(true);
        // With a table camera the backdrop turns fully transparent, so that the camera's picture
        // shows through; without one the felt colour fills the screen.
        backdrop.Color = Table.HasTableCamera ? feltColor.WithAlpha(0) : feltColor;
        limitsText.Text = CasinoManager.Instance is { } casino ? LimitsLine(casino) : "";
        Refresh();
    }

    protected override void GetUp(BlackjackTable table) => table.Leave();

    protected override void ListenWhileOpen(Subscriptions events)
    {
        base.ListenWhileOpen(events);
        // Deal raises both signals, so one action can run Refresh twice.
        events.Listen(Table.OnStateChanged, Refresh);
        events.Listen(Table.OnHandsChanged, Refresh);
        events.Listen(Table.OnRoundResolved, HandleResolved);
    }

    protected override void ReadKeys()
    {
        base.ReadKeys();
        if (Input.Take(Key.GamepadUp))
            OnChip(SelectedChip);
        // The button that deals has nothing to do before there is a bet.
        else if (Table is { CurrentPhase: Phase.Idle, Bet: 0 } && Input.Take(Key.GamepadSouth))
            chips[SelectedChip].button.Press(Key.GamepadSouth);
    }

    protected override string KeyHints(InputDevice device) =>
        device == InputDevice.Gamepad ? GamepadHint(Key.GamepadUp) : Loc.Get("blackjack_keys");

    /// <summary>Getting up stands on any hand, and the key that does it is easily pressed from habit.</summary>
    protected override void CloseAsked()
    {
        // Only Escape and the gamepad's east button need the second tap. Any other way of closing
        // goes through at once, and so does a key once the round is in its payout, for InPlay is
        // false then.
        var isByKey = Input.IsHeld(Key.Escape) || Input.IsHeld(Key.GamepadEast);
        if (isByKey && Table.InPlay && !_leave.Tap(within: LeaveConfirmSeconds))
            CasinoManager.Tell(Loc.Get("blackjack_confirm_leave"));
        else
            base.CloseAsked();
    }

    private static void HandleResolved(int stake, int payout)
    {
        // The gain is judged against the stake: 100 staked and 150 back is a gain of 50, the small
        // sound; 200 back is a gain of 100, the big one. A push is silent, and so is a split that
        // loses only part of its stake.
        if (payout > stake)
            GameSfx.Play2D(payout - stake < stake ? "money_gain_small" : "money_gain_big");
        else if (payout == 0)
            GameSfx.Play2D("ui_error", 0.6f);
    }
}
