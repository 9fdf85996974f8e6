namespace Quarnby;

public sealed class Veltra_UI_SetMobileController : Veltra_UI_Dropdown
{
    protected override int Current => (int)(VeltraSettings?.mobileController ?? default);

    protected override void Choose(int index)
    {
        if (Enum.IsDefined((MobileController)index))
            Veltra.SetMobileController((MobileController)index);
    }
}
