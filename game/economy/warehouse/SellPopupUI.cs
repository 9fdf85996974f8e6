namespace Quarnby;

/// <summary>Asks before stored barrels are sold.</summary>
public sealed class SellPopupUI : WindowPanel
{
    public Label messageText = null!;
    public Button okButton = null!;

    private Action? _onConfirm;

    public Node popupRoot => panelRoot;
    public Button cancelButton => closeButton;

    protected override void Prepare() => Listen(okButton.Clicked, Confirm);

    public void OpenSingle(int pricePerBarrel, Action confirmCallback) =>
        Ask(Loc.Get("sell_single_barrel", pricePerBarrel), confirmCallback);

    public void OpenAll(int totalPrice, Action confirmCallback) => Ask(Loc.Get("sell_all_barrels", totalPrice), confirmCallback);

    public override void Close()
    {
        base.Close();
        _onConfirm = null;
    }

    private void Ask(string message, Action onConfirm)
    {
        (messageText.Text, _onConfirm) = (message, onConfirm);
        ShowWindow();
    }

    private void Confirm()
    {
        _onConfirm.Raise();
        Close();
    }
}
