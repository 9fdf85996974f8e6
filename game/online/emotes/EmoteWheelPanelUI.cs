/*
 * Fills the slots from the catalogue when it opens and turns a tap on one into playing or buying.
 * Choose sends an owned emote to Play and any other to Offer, which lets Buy run only after a
 * confirming tap; a purchase that succeeds goes on to Play. Once an emote has begun, the panel
 * closes and may hold input back, and LateFrame gives it back when the gamepad is released.
 */
namespace Quarnby;

/// <summary>The ring of emotes. A tap plays one that is owned; two taps buy one that is not.</summary>
public sealed class EmoteWheelPanelUI : WindowPanel<EmoteWheelPanelUI>
{
    public const float PurchaseConfirmWindow = 3;

    private const float PointingStick = 0.6f;

    public Label gemsBalanceText = null!;

    /// <summary>Clockwise from the top.</summary>
    public EmoteSlotUI[] slots = [];

    private EmoteData? _pendingPurchase;
    private readonly SecondTap _purchase = new();
    /// <summary>
    /// True while this panel holds input back: CloseForEmote sets it, LateFrame clears it. Each
    /// HoldBack needs its LetGo, so change the two together.
    /// </summary>
    private bool _awaitsRelease;

    public Label titleText => window.title;

    private static Vector2 LeftStick => new(Input.Axis(InputAxis.GamepadLeftX), Input.Axis(InputAxis.GamepadLeftY));
    private static Vector2 RightStick => new(Input.Axis(InputAxis.GamepadRightX), Input.Axis(InputAxis.GamepadRightY));
    private static bool IsGamepadHeld =>
        Input.IsHeld(Key.GamepadSouth) || LeftStick.LengthSquared() > EmoteController.MoveCancelSqrThreshold;

    protected override float OpeningVolume => 1;

    protected override void Prepare()
    {
        foreach (var slot in slots)
            Listen(slot.OnClicked, Choose);
    }

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(PlayerWallet.Instance?.OnGemsChanged, OnGemsChanged);

    protected override void LateFrame()
    {
        // This stands before the IsOpen check because the panel is already closed while it waits;
        // below that check the input would stay held.
        if (_awaitsRelease && !IsGamepadHeld)
        {
            _awaitsRelease = false;
            Input.LetGo(this);
        }
        if (!IsOpen || !Modal.LetsKeysReach(panelRoot))
            return;
        PointAt(LeftStick);
        PointAt(RightStick);
    }

    /// <summary>
    /// Null is not owned. A price below 1 settles it without asking the save; without a
    /// SaveManager, only such free emotes count as owned.
    /// </summary>
    public static bool IsOwned(EmoteData? data) =>
        data is not null && (data.gemPrice < 1 || SaveManager.Instance?.IsEmoteOwned(data.emoteId) == true);

    public void Open()
    {
        _pendingPurchase = null;
        ShowWindow();
        RefreshSlots();
        RefreshGems();
        StartKeysAt(slots.FirstOrDefault()?.button);
    }

    public override void Close()
    {
        _pendingPurchase = null;
        base.Close();
    }

    public void Toggle() => Toggle(Open);

    public void RefreshSlots()
    {
        for (var i = 0; i < slots.Length; i++)
        {
            // The slot's index is the emote's index in the catalogue. Where that gives none, Bind
            // gets null and hides the slot.
            var emote = EmoteCatalog.Instance?.GetByIndex(i);
            slots[i].Bind(emote, IsOwned(emote));
        }
    }

    public void RefreshGems() => gemsBalanceText.Text = Loc.GetOr("econ_your_gems", "Ваши слитки: {0}", PlayerWallet.Instance?.Gems ?? 0);

    private void OnGemsChanged(int gems) => RefreshGems();

    private void PointAt(Vector2 stick)
    {
        // A stick near its centre points at nothing, so letting it go keeps the last selection.
        if (stick.Length() < PointingStick)
            return;
        // X comes first in Atan2, so the angle is 0 at positive Y and grows towards positive X.
        // With 8 slots, (1, 0) is a quarter turn and gives place 2; (-1, 0) gives -2, which the
        // next line wraps to 6.
        var place = (int)MathF.Round(MathF.Atan2(stick.X, stick.Y) / MathF.Tau * slots.Length);
        if (slots[(place + slots.Length) % slots.Length].button is { IsUsable: true } button)
            Interface.Selected = button;
    }

    private void Choose(EmoteSlotUI slot)
    {
        if (slot.Data is not { } emote)
            return;
        GameSfx.Play2D("ui_click");
        if (IsOwned(emote))
            Play(emote);
        else if (PlayerWallet.Instance is { } wallet && SaveManager.Instance is { } save)
            Offer(emote, wallet, save);
    }

    private void Play(EmoteData emote)
    {
        if (EmoteController.Instance is not { } player)
            Log.Warning("[EmoteWheelPanelUI] EmoteController не найден на игроке", this);
        else if (player.TryPlay(emote, out var reason))
            CloseForEmote();
        else
            Refuse(reason);
    }

    /// <summary>The stick and the button that chose the emote also walk and jump, and would end it at once.</summary>
    private void CloseForEmote()
    {
        Close();
        // With nothing held, as after a mouse click, there is no release to wait for and input is
        // left alone.
        _awaitsRelease = IsGamepadHeld;
        if (_awaitsRelease)
            Input.HoldBack(this);
    }

    private void Offer(EmoteData emote, PlayerWallet wallet, SaveManager save)
    {
        // The balance is checked before the tap is counted, so a player short of gems hears it at
        // once and is not asked to confirm.
        if (!wallet.HasGems(emote.gemPrice))
            RefuseForGems(emote, wallet, Loc.GetOr("dealer_not_enough_gems_need", "Недостаточно слитков (нужно {0})", emote.gemPrice));
        else if (IsConfirmed(emote))
            Buy(emote, wallet, save);
        else
            Say(Loc.GetOr("emote_confirm_toast", "Нажми ещё раз — купить «{0}» за {1} слитков", emote.LocalizedName, emote.gemPrice));
    }

    /// <summary>
    /// Counts this tap and tells whether it confirms an earlier one on the same emote. Another
    /// emote disarms the count first: a tap on A and then on B asks about B instead of buying it.
    /// Open and Close clear _pendingPurchase, so a tap from an earlier opening does not count
    /// either.
    /// </summary>
    private bool IsConfirmed(EmoteData emote)
    {
        if (_pendingPurchase != emote)
            _purchase.Disarm();
        _pendingPurchase = emote;
        return _purchase.Tap(within: PurchaseConfirmWindow);
    }

    /// <summary>
    /// Gems are taken first and the emote is then granted and saved at once; if the grant fails,
    /// the same sum goes back. The pending emote is forgotten before either step, so after any
    /// outcome a further purchase has to be confirmed anew.
    /// </summary>
    private void Buy(EmoteData emote, PlayerWallet wallet, SaveManager save)
    {
        _pendingPurchase = null;
        if (!wallet.TrySpendGems(emote.gemPrice))
            RefuseForGems(emote, wallet, Loc.GetOr("dealer_not_enough_gems", "Недостаточно слитков"));
        else if (!save.GrantEmote(emote.emoteId, saveNow: true))
        {
            wallet.AddGems(emote.gemPrice);
            Refuse(Loc.GetOr("emote_buy_failed", "Не удалось сохранить покупку"));
        }
        else
        {
            GameSfx.Play2D("skill_buy");
            Say(Loc.GetOr("emote_bought_toast", "Разблокировано: {0}!", emote.LocalizedName));
            RefreshSlots();
            Play(emote);
        }
    }

    private static void RefuseForGems(EmoteData emote, PlayerWallet wallet, string reason)
    {
        Refuse(reason);
        MonetizationAnalytics.TrackShortfall("gems", "emote_wheel", emote.gemPrice, wallet.Gems, emote.emoteId);
    }

    private static void Refuse(string? reason)
    {
        // Without a reason only the error sound plays.
        if (reason is not null)
            Say(reason);
        GameSfx.Play2D("ui_error");
    }

    private static void Say(string text) => HudHintToastUI.Instance?.Show(text);
}
