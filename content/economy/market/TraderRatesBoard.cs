using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The trader's three rates: so many barrels for so much of a material.</summary>
public sealed class TraderRatesBoard : SlateBoard
{
    internal static readonly Prop Stand = BuildingParts.Part("rates board", Build, Prop.Upright(2.3f, 2.3f, 0.2f));

    private readonly List<(ResourceType Material, Label Price, Label Parcel)> _lines = [];

    protected override Vector2 Size => new(2, 1.1f);
    protected override Vector3 Middle => new(0, 1.6f, 0.07f);

    protected override Component Lines()
    {
        var column = Column(0).Aligned(Anchor.Centre);
        foreach (var material in ResourceTraderManager.TradableLots)
        {
            var (price, parcel) = (Amount("", 26, Theme.Gold).Width(36), Amount("", 24, Chalk));
            _lines.Add((material, price, parcel));
            column.Holding(Row(6, Icon("barrel", 28, Chalk), price, Icon("arrow_right", 20, Chalk), parcel.Grow()).Height(48));
        }
        return column;
    }

    protected override void Refresh()
    {
        if (ResourceTraderManager.Instance is not { } trader)
            return;
        foreach (var (material, price, parcel) in _lines)
        {
            price.Text = $"{trader.GetLotPrice(material)}";
            parcel.Text = Loc.Get("market_product_times", ResourceWarehouse.NameOf(material), trader.LotUnits);
        }
    }

    private static void Build(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.15f, 0, 0), new(0.11f, 2.35f, 0.11f), Palette.Wood, 0.01f);
        kit.Box(new(0, 1.6f, 0), new(2.2f, 1.3f, 0.08f), BuildingParts.Navy, 0);
    }
}
