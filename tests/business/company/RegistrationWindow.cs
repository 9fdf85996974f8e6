using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RegistrationWindow : WindowSample<CompanyRegistrationPanelUI>
{
    public override bool ListsFit => true;

    public override void Open(Stage stage)
    {
        Panel.TestOpen();
        stage.Run(0.5);
        Panel.companyNameInput.Blur();
    }
}
