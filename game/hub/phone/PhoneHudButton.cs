namespace Quarnby;

public sealed class PhoneHudButton : Widget
{
    public Button button = null!;

    protected override void Prepare() => Listen(button.Clicked, Toggle);

    private static void Toggle()
    {
        if (PhonePanelUI.Instance is { } phonePanel)
            phonePanel.Toggle();
        else
            Log.Warning("[PhoneHudButton] PhonePanelUI not found!");
    }
}
