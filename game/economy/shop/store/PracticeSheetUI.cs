namespace Quarnby;

/// <summary>What the practice store shows in the place of a real one's payment sheet.</summary>
public sealed class PracticeSheetUI : WindowPanel<PracticeSheetUI>
{
    public Image picture = null!;
    public Label nameText = null!,
        priceText = null!,
        purseText = null!,
        refusalText = null!;
    public Button takeButton = null!;

    private Action<bool>? _onAnswer;

    protected override void Prepare() => Listen(takeButton.Clicked, () => Answer(takesIt: true));

    protected override void Destroyed() => Report(takesIt: false);

    /// <summary>False where the scene has no sheet.</summary>
    public static bool Ask(string productId, Action<bool> onAnswer)
    {
        Instance?.Open(productId, onAnswer);
        return Instance is not null;
    }

    public void Open(string productId, Action<bool>? onAnswer)
    {
        Report(takesIt: false);
        _onAnswer = onAnswer;
        var store = IAPManager.Instance!;
        (nameText.Text, picture.Sprite) = Describe(store, productId);
        priceText.Text = store.GetLocalizedPriceByProductId(productId) ?? store.ListedPriceOf(productId);
        takeButton.IsInteractable = ShowPurse(store.Practice!, productId);
        ShowWindow();
        StartKeysAt(takeButton.IsInteractable ? takeButton : closeButton);
    }

    public override void Close() => Answer(takesIt: false);

    private void Answer(bool takesIt)
    {
        base.Close();
        Report(takesIt);
    }

    /// <summary>Whether it holds enough.</summary>
    private bool ShowPurse(PracticeStore practice, string productId)
    {
        var isEnough = practice.CanPay(productId);
        purseText.Text = ShopTexts.Purse(practice);
        refusalText.Node.IsActive = !isEnough;
        refusalText.Text = isEnough ? "" : ShopTexts.TooDear(practice, productId);
        return isEnough;
    }

    private void Report(bool takesIt)
    {
        var onAnswer = _onAnswer;
        _onAnswer = null;
        onAnswer.Raise(takesIt);
    }

    private static (string Name, Sprite? Picture) Describe(IAPManager store, string id)
    {
        if (((CurrencyPackData?)store.GetPackByProductId(id) ?? store.GetMoneyPackByProductId(id)) is { } pack)
            return (pack.LocalizedName, pack.icon);
        if (store.GetBundleByProductId(id) is { } bundle)
            return (bundle.LocalizedName, bundle.icon);
        if (store.GetSkinByProductId(id) is { } skin)
            return (skin.NameWithClass, skin.icon);
        if (store.GetPetByProductId(id) is { } pet)
            return (pet.LocalizedName, pet.icon);
        if (store.GetVehicleByProductId(id) is { } vehicle)
            return (vehicle.LocalizedName, vehicle.PictureIn(0));
        return store.IsVipProduct(id)
            ? (Loc.Get("store_product_vip"), Icons.Get("crown"))
            : (Loc.Get("store_product_flat"), Icons.Get("home"));
    }
}
