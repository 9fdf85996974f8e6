using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class AccountFormWindow : WindowSample<AccountFormUI>
{
    public override void Open(Stage stage)
    {
        Panel.Open();
        (Panel.nameInput.Text, Panel.passwordInput.Text) = ("Ada", Resident.Password);
        Panel.nameInput.Blur();
    }
}
