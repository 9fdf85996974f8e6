namespace Quarnby;

/// <summary>How much of a material, or of money, the player has and a building needs.</summary>
public sealed class BuildingRequirementRowUI : Widget
{
    private static readonly Color ShortGround = new(0.5f, 0.2f, 0.2f, 0.3f),
        EnoughGround = new(0.2f, 0.5f, 0.2f, 0.3f),
        MoneyTint = new(1, 0.92156863f, 0.015686275f);

    public Image resourceIcon = null!,
        backgroundImage = null!;
    public Label resourceNameText = null!,
        amountText = null!;
    public Color enoughColor = Color.White,
        notEnoughColor = new(1, 0.4f, 0.4f);

    /// <summary>None: money.</summary>
    private ResourceType? _resourceType;
    private int _requiredAmount;

    private int Held => (_resourceType is { } type ? ResourceWarehouse.Instance?.GetAmount(type) : PlayerWallet.Instance?.Money) ?? 0;

    public void Setup(ResourceData? data, int requiredAmount)
    {
        Node.IsActive = data is not null;
        if (data is null)
            return;
        (_resourceType, _requiredAmount) = (data.resourceType, requiredAmount);
        resourceIcon.ShowResource(data.resourceType);
        resourceNameText.Text = Loc.Get(data.displayName);
        Refresh();
    }

    public void SetupMoney(int requiredAmount, Sprite? moneyIcon)
    {
        Node.IsActive = true;
        (_resourceType, _requiredAmount) = (null, requiredAmount);
        resourceIcon.ShowOrHide(moneyIcon);
        resourceIcon.Color = MoneyTint;
        resourceNameText.Text = Loc.Get("build_money");
        RefreshMoney();
    }

    public void Refresh()
    {
        if (_resourceType is null)
            RefreshMoney();
        else
            ShowAmount($"{Held}/{_requiredAmount}");
    }

    public void RefreshMoney() => ShowAmount($"${Held}/${_requiredAmount}");

    public bool HasEnough() => Held >= _requiredAmount;

    private void ShowAmount(string text)
    {
        amountText.Show(text, HasEnough() ? enoughColor : notEnoughColor);
        backgroundImage.Color = HasEnough() ? EnoughGround : ShortGround;
    }
}
