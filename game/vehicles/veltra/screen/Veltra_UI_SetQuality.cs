namespace Quarnby;

public sealed class Veltra_UI_SetQuality : Veltra_UI_Dropdown
{
    protected override int Current => (int)GameSettings.Quality;

    protected override void Choose(int index)
    {
        GameSettings.ChoosePreset((GraphicsQuality)index);
        GameSettings.Save();
    }
}
