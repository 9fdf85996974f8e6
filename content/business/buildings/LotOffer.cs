namespace Quarnby.Content;

/// <summary>Fills the board of an empty lot when somebody comes near, for its picture has to be rendered first.</summary>
public sealed class LotOffer : Component
{
    private const float SeenFrom = 70;

    public BuildingData Building = null!;
    public Image Picture = null!;
    public Label Price = null!;

    private int _shownPrice = -1;

    protected override void Frame()
    {
        if (Camera.Main is not { } camera || Vector3.Distance(camera.Node.Position, Node.Position) > SeenFrom)
            return;
        var price = Building.GetAdjustedMoneyCost();
        if (price == _shownPrice)
            return;
        _shownPrice = price;
        Price.Text = Dollars.Of(price);
        Picture.ShowOrHide(Building.icon);
    }
}
