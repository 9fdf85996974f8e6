namespace Quarnby;

/// <summary>The same choice as in the settings, and kept with them.</summary>
public sealed class Veltra_UI_SetMobileController : Veltra_UI_Dropdown
{
    /// <summary>What the list's rows stand for.</summary>
    public static List<MobileController> Offered =>
        [.. Enum.GetValues<MobileController>().Where(static type => type != MobileController.Gyro || ControlPrefs.OffersTilt)];

    protected override int Current => Offered.IndexOf(ControlPrefs.Controller);

    protected override void Choose(int index)
    {
        ControlPrefs.Controller = Offered[index];
        ControlPrefs.Apply();
        ControlPrefs.Save();
        Prefs.Flush();
        Veltra.SetMobileController(ControlPrefs.Controller);
    }
}
