/*
 * Lets the player pick a stake for a chosen opponent and sends the challenge through the
 * FistFightManager. OpenChallenge leads to ShowChallenge, which stores the opponent and proposes a
 * stake; Challenge later sends both. SelectedStake is what the stake buttons and wallet changes
 * set, and RefreshStakes paints the buttons from it, so it has to run after each change.
 */
namespace Quarnby;

/// <summary>The window in which a stake is chosen and a challenge sent. One that arrives is a <see cref="FistFightCardUI"/>.</summary>
public sealed class FistFightDialogUI : WindowPanel<FistFightDialogUI>
{
    private const float UnaffordableAlpha = 0.35f;

    /// <summary>The dialog proposes no stake beyond these first ones by itself.</summary>
    private const int ModestStakes = 2;

    private static readonly Color StakeIdle = Theme.Neutral,
        StakeSelected = Theme.Gold.WithAlpha(0.95f);

    public Label bodyText = null!;
    public Label balanceText = null!;
    public Image ownFace = null!;
    public Image opponentFace = null!;
    public Button challengeButton = null!;

    /// <summary>One for each stake of the <see cref="FistFightConfig"/>, each with a label and an <see cref="AlphaGroup"/>.</summary>
    public Button[] stakeButtons = [];

    private int _targetActor;

    public int SelectedStake { get; private set; }

    /// <summary>
    /// An empty or missing list becomes a single stake of 0, so there is always a first entry to
    /// offer.
    /// </summary>
    public static int[] Stakes => FistFightConfig.Get().stakes is { Length: > 0 } stakes ? stakes : [0];

    protected override void Prepare()
    {
        Listen(challengeButton.Clicked, Challenge);
        // The stake is looked up by the button's place at the click, so the buttons must stand in
        // the order of the configured stakes.
        foreach (var (place, button) in stakeButtons.Index())
            Listen(button.Clicked, () => SelectStake(Stakes[place]));
    }

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);

    public static void OpenChallenge(int targetActor, string nickname)
    {
        if (Instance is { } dialog)
            dialog.ShowChallenge(targetActor, nickname);
        else
            WarnOfMissingLayout();
    }

    public static void ShowIncoming(string nickname, int stake)
    {
        // Closed first, so that the dialog and the card don't stand open together.
        Instance?.Close();
        if (FistFightCardUI.Instance is { } card)
            card.Show(nickname, stake);
        else
            WarnOfMissingLayout();
    }

    private static void WarnOfMissingLayout() => Log.Warning("[FistFight] HUD-канвас не найден — диалог дуэли не построен");

    private void ShowChallenge(int targetActor, string nickname)
    {
        ShowWindow();
        _targetActor = targetActor;
        bodyText.Text = Loc.GetOr("ff_dlg_body_out", "Вызвать {0} на бой 1 на 1. Проигравший отдаёт ставку победителю.", nickname);
        ownFace.ShowFaceOf(Rooms.LocalPlayer);
        opponentFace.ShowFaceOf(Rooms.GetPlayer(targetActor));
        // Takes the higher-placed of the first two stakes that the player can pay. With 0, 100 and
        // 500 and a full wallet that is 100; if neither can be paid it is 0.
        SelectStake(Stakes.Take(ModestStakes).LastOrDefault(FistFightManager.CanPay));
    }

    private void SelectStake(int stake)
    {
        // A stake out of reach leaves the earlier choice as it was.
        if (!FistFightManager.CanPay(stake))
        {
            FistFightManager.Toast(FistFightTexts.NoMoney);
            return;
        }
        SelectedStake = stake;
        RefreshStakes();
        StartKeysAt(challengeButton);
    }

    private void RefreshStakes()
    {
        // Ends with the shorter of the two lists; buttons beyond the stakes aren't touched.
        foreach (var (button, stake) in stakeButtons.Zip(Stakes))
        {
            var label = button.Node.GetInChildren<Label>()!;
            label.Text = stake > 0 ? Dollars.Of(stake) : Loc.GetOr("ff_stake_none", "Без ставки");
            (button.BaseColor, label.Color) = stake == SelectedStake ? (StakeSelected, Theme.Ink) : (StakeIdle, Theme.Text);
            // Dimmed but not switched off, so a click still reaches SelectStake, which tells the
            // player that the money is lacking.
            button.Get<AlphaGroup>()!.Alpha = FistFightManager.CanPay(stake) ? 1 : UnaffordableAlpha;
        }
        balanceText.Text = FistFightTexts.Balance();
    }

    private void MoneyChanged(int money)
    {
        // Money spent while the window is open can put the chosen stake out of reach; the choice
        // then drops to no stake.
        if (!FistFightManager.CanPay(SelectedStake))
            SelectedStake = 0;
        RefreshStakes();
    }

    private void Challenge()
    {
        // A refusal is shown as a toast because the window closes either way.
        if (FistFightManager.Instance is { } fights && !fights.TryChallenge(_targetActor, SelectedStake, out var error))
            FistFightManager.Toast(error);
        Close();
    }
}
