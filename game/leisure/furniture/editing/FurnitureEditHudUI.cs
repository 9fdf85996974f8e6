/*
 * Shows the furniture edit mode's figures and buttons, and passes the player's presses to the
 * FurnitureEditController given to Show. Prepare ties the buttons to the controller's methods,
 * while Activated subscribes to changes of state, decor, wallet and input device for as long as
 * the window is on. Redraw works out labels, visibility and colours anew from the controller, so
 * the window keeps no copy of the mode's state. Ensure comes first, to find or make the window;
 * then Show, which must have set the controller before anything here reads it; Hide switches it
 * off.
 */
using static Quarnby.FurnitureEditController;

namespace Quarnby;

/// <summary>The edit mode's figures and buttons. It is a window without a backdrop, and the catalog lies inside it.</summary>
public sealed partial class FurnitureEditHudUI : FurnitureScreenPart<FurnitureEditHudUI>
{
    public const string PrefabResourcePath = "UI/FurnitureEditHud";
    public const float TopHeight = 80;
    public const float ContextHeight = 72;

    /// <summary>The toast stands this much higher meanwhile, above the catalog and the buttons.</summary>
    private const float ToastRise = 320;

    public Modal modal = null!;
    public Label counterText = null!;
    public Label moneyText = null!;
    public Label hintText = null!;
    public Button doneButton = null!;
    public Button rotateButton = null!;
    public Button zoomInButton = null!;
    public Button zoomOutButton = null!;
    public Node contextBar = null!;
    public Button placeButton = null!;
    public Button cancelButton = null!;
    public Button moveButton = null!;
    public Button storeButton = null!;
    public Button sellButton = null!;
    public Label sellLabel = null!;
    public Color sellColor = PartyUiBuild.ButtonNeutral;
    public Color sellConfirmColor = PartyUiBuild.ButtonDanger;
    /// <summary>
    /// Both this and the comfort display may be missing from a layout; they are reached through a
    /// null check, and the rest of the window works without them.
    /// </summary>
    public Label? gemsText;
    public FurnitureComfortUI? comfort;

    private FurnitureEditController _controller = null!;

    protected override void Prepare()
    {
        // The handlers read _controller when they are called, not when they are tied. A later Show
        // with another controller therefore needs no new wiring.
        modal.CloseRequested = () => _controller.Back();
        Listen(doneButton.Clicked, () => _controller.Done());
        Listen(rotateButton.Clicked, () => _controller.Rotate());
        Listen(zoomInButton.Clicked, () => _controller.ZoomIn());
        Listen(zoomOutButton.Clicked, () => _controller.ZoomOut());
        Listen(placeButton.Clicked, () => _controller.ConfirmGhost());
        Listen(cancelButton.Clicked, () => _controller.CancelCurrent());
        Listen(moveButton.Clicked, () => _controller.MoveSelected());
        Listen(storeButton.Clicked, () => _controller.StoreSelected());
        Listen(sellButton.Clicked, () => _controller.SellSelected());
    }

    protected override void Activated()
    {
        // Reads the signals of the controller set at this moment, so Show assigns it before
        // switching the node on.
        WhileActive.Listen(_controller.OnStateChanged, Redraw);
        WhileActive.Listen(_controller.Decor.OnDecorChanged, Redraw);
        WhileActive.Listen(PlayerWallet.Instance?.OnMoneyChanged, ShowWallet);
        WhileActive.Listen(PlayerWallet.Instance?.OnGemsChanged, ShowWallet);
        WhileActive.Listen(Input.DeviceChanged, ShowHint);
        HudHintToastUI.RaiseDuring(WhileActive, ToastRise);
    }

    /// <summary>The cross also opens the mode, stores and sells: it moves the selection only after it was let go.</summary>
    protected override void Frame() =>
        modal.KeepsArrows = _controller.State != EditState.Idle || (modal.KeepsArrows && Input.HeldDirection != Vector2.Zero);

    /// <summary>
    /// Null when there is no window yet and no HUD canvas to put one on; Make then logs the
    /// message. A new copy is made asleep and stays dark until Show.
    /// </summary>
    public static FurnitureEditHudUI? Ensure() =>
        Instance
        ?? Make(
            PrefabResourcePath,
            PartyUiBuild.ResolveHudCanvas()?.Node,
            "[FurnitureEditHud] Не нашёл HUD-канвас — кнопки режима расстановки не показать."
        );

    public void Show(FurnitureEditController controller)
    {
        // Must come before the node is switched on, since Activated and Redraw both read it.
        _controller = controller;
        Node.SiblingIndex = int.MaxValue;
        Node.IsActive = true;
        // Starts out held. In Idle, Frame keeps it only while a direction stays pressed; after one
        // frame without a direction it falls to false, and a state other than Idle is needed to
        // set it again.
        modal.KeepsArrows = true;
        Redraw();
        ShowWallet(0);
    }

    public void Hide()
    {
        // Lets go of the selection before the window goes dark, but only if it lies inside this
        // window. A selection elsewhere is left alone.
        if (Interface.Selected?.Node.IsBelow(Node) ?? false)
            Interface.Selected = null;
        Node.IsActive = false;
    }

    private void Redraw()
    {
        var (decor, hasGhost, isSelected) = (_controller.Decor, _controller.HasGhost, _controller.State == EditState.Selected);
        counterText.Text = Loc.GetOr("furn_edit_count_fmt", "Мебель: {0}/{1}", decor.PlacedCount, decor.Cap);
        comfort?.Show(decor.Comfort);
        ShowHint(Input.Device);
        // The bar appears for a ghost or a selected piece. The rotate button follows the same
        // condition but is merely made inert, not hidden. With a piece selected and no ghost, the
        // bar shows move, store and sell, while place and cancel are hidden.
        contextBar.IsActive = rotateButton.IsInteractable = hasGhost || isSelected;
        placeButton.Node.IsActive = cancelButton.Node.IsActive = hasGhost;
        placeButton.IsInteractable = _controller.GhostValid;
        moveButton.Node.IsActive = storeButton.Node.IsActive = sellButton.Node.IsActive = isSelected;
        ShowSell(_controller.SelectedItem, _controller.SellConfirmPending);
    }

    /// <summary>
    /// Also runs with no item: the price is still written, but the null fails the pattern and
    /// leaves the button inert. N0 rounds to whole units and groups the digits, so 12500 reads like
    /// 12,500, with the separator of the current culture.
    /// </summary>
    private void ShowSell(FurnitureItemData? item, bool isArmed)
    {
        var price = $"{_controller.Decor.SellPrice(item):N0}";
        sellButton.IsInteractable = item is { CanSell: true };
        // One button serves both steps of a sale: the pending confirmation is held by the
        // controller, and here it changes just the colour and the question.
        sellButton.BaseColor = isArmed ? sellConfirmColor : sellColor;
        sellLabel.Text = isArmed
            ? Loc.GetOr("furn_edit_sell_confirm_fmt", "Точно продать за ${0}?", price)
            : Loc.GetOr("furn_edit_sell_fmt", "Продать ${0}", price);
    }

    /// <summary>
    /// The arms are tried from the top, so a selected piece gives the same hint on any device. Idle
    /// on a gamepad passes the first two arms and takes the third; states other than Selected and
    /// Idle fall through to the placing hints.
    /// </summary>
    private void ShowHint(InputDevice device) =>
        hintText.Text = (_controller.State, device) switch
        {
            (EditState.Selected, _) => Loc.GetOr("furn_edit_hint_selected", "Переставить, повернуть, убрать на склад или продать"),
            (EditState.Idle, InputDevice.Touch) => Loc.GetOr("furn_edit_hint_idle", "Выберите предмет внизу или коснитесь стоящего"),
            (EditState.Idle, InputDevice.Gamepad) => Loc.Get("furn_edit_hint_idle_pad"),
            (EditState.Idle, _) => Loc.Get("furn_edit_hint_idle_mouse"),
            (_, InputDevice.Touch) => Loc.GetOr("furn_edit_hint_place", "Тяните по сетке: зелёный — можно, красный — занято"),
            (_, InputDevice.Gamepad) => Loc.Get("furn_edit_hint_place_pad"),
            _ => Loc.Get("furn_edit_hint_place_mouse"),
        };

    /// <summary>
    /// The amount handed over by the signals is not used, as both figures are read afresh from the
    /// wallet; that is why Show can pass 0. Without a wallet the old texts stay.
    /// </summary>
    private void ShowWallet(int changed)
    {
        if (PlayerWallet.Instance is not { } wallet)
            return;
        moneyText.Text = FurnitureTexts.Money(wallet.Money);
        gemsText?.Text = $"{wallet.Gems:N0}";
    }
}
