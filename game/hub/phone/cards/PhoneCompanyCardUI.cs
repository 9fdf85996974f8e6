using System.Globalization;

namespace Quarnby;

/// <summary>The company's name and logo, and its money.</summary>
public sealed class PhoneCompanyCardUI : Widget
{
    private static readonly NumberFormatInfo MoneyFormat = new() { NumberGroupSeparator = " ", NumberDecimalDigits = 0 };

    public Label nameText = null!,
        moneyText = null!;
    public Image logoImage = null!;
    public Node defaultLogoRoot = null!;

    internal static string CompanyName =>
        CompanyManager.Instance is { IsRegistered: true, Data.companyName: { Length: > 0 } name }
            ? name
            : Loc.GetOr("phone_card_no_company", "No company yet");

    protected override void Activated()
    {
        WhileActive.Listen(PlayerWallet.Instance?.OnMoneyChanged, Refresh);
        WhileActive.Listen(CompanyManager.Instance?.OnCompanyRegistered, Refresh);
        WhileActive.Listen(CompanyManager.Instance?.OnCompanyBrandingChanged, Refresh);
        Refresh();
    }

    public void Refresh()
    {
        var logo = CompanyManager.Instance is { IsRegistered: true } company ? company.CurrentLogo?.icon : null;
        nameText.Text = CompanyName;
        moneyText.Text = "$ " + (PlayerWallet.Instance?.Money ?? 0).ToString("N0", MoneyFormat);
        logoImage.ShowOrHide(logo);
        defaultLogoRoot.IsActive = logo is null;
    }

    private void Refresh<T>(T news) => Refresh();
}
