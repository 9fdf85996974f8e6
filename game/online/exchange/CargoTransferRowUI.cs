namespace Quarnby;

/// <summary>One good of a transfer, and how many of its packs are to go.</summary>
public sealed class CargoTransferRowUI : Widget
{
    public Image icon = null!;
    public Label nameText = null!;
    public Label haveText = null!;
    public Label countText = null!;
    public Button minusButton = null!;
    public Button plusButton = null!;

    private Action<CargoTransferRowUI, int>? _step;

    public ResourceType Type { get; private set; }

    /// <summary>As of the moment at which the panel opened.</summary>
    public int Have { get; private set; }
    public int Chosen { get; private set; }

    protected override void Prepare()
    {
        Listen(minusButton.Clicked, () => _step?.Invoke(this, -1));
        Listen(plusButton.Clicked, () => _step?.Invoke(this, 1));
    }

    public void Show(ResourceType type, int have, Action<CargoTransferRowUI, int> step)
    {
        (Type, Have, _step) = (type, have, step);
        icon.ShowOrHide(ResourcePictures.OfPack(type));
        nameText.Text = ResourceWarehouse.NameOf(type);
        haveText.Text = Loc.GetOr("mp_transfer_have", "в вашем кузове {0}", have);
        Choose(0);
    }

    public void Choose(int count)
    {
        Chosen = count;
        countText.Show($"{count}", count > 0 ? Theme.Text : Theme.TextOff);
    }
}
