namespace Quarnby;

/// <summary>One trailer model in the shop: what it is, what it costs, how many the player has.</summary>
public sealed class TrailerShopCardUI : Widget
{
    public Label trailerNameText = null!;
    public Label descriptionText = null!;
    public Label slotsText = null!;
    public Label ownedText = null!;
    public Label priceText = null!;
    public Image trailerIcon = null!;
    public Button buyButton = null!;
    public Button sellButton = null!;
    public Label sellButtonText = null!;

    /// <summary>Shown while the player has nothing that can tow it.</summary>
    public Label tractorNoteText = null!;

    private Action<TrailerData>? _onBuy,
        _onSell;

    public TrailerData? Data { get; private set; }

    protected override void Prepare()
    {
        Listen(buyButton.Clicked, () => Ask(_onBuy));
        Listen(sellButton.Clicked, () => Ask(_onSell));
    }

    public void Bind(TrailerData data, Action<TrailerData> onBuy, Action<TrailerData>? onSell)
    {
        (Data, _onBuy, _onSell) = (data, onBuy, onSell);
        Node.Name = data.trailerId;
        trailerNameText.Text = data.LocalizedName;
        descriptionText.Text = Loc.Get(data.description);
        slotsText.Text = Loc.GetOr("trailer_slots_fmt", "Слотов груза: {0}", data.cargoSlots);
        priceText.Text = data.FormattedPrice;
        trailerIcon.ShowOrHide(data.icon);
        RefreshState();
    }

    public void RefreshState()
    {
        var owned = TrailerManager.Instance?.OwnedCountOf(Data?.trailerId) ?? 0;
        ownedText.Text = Loc.GetOr("trailer_owned_fmt", "В собственности: {0}", owned);
        tractorNoteText.ShowOrHide(TrailerManager.GetMissingTractorNote(Data));
        buyButton.IsReady = TrailerManager.Instance?.CanPurchase(Data, out _) == true;
        sellButton.Show(owned > 0 && _onSell is not null);
        sellButtonText.Text = Loc.GetOr("trailer_sell_button", "Продать — ${0}", $"{TrailerManager.GetSellPrice(Data):N0}");
    }

    private void Ask(Action<TrailerData>? handler)
    {
        if (Data is { } data)
            handler?.Invoke(data);
    }
}
