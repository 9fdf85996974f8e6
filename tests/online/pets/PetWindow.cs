using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class PetWindow : WindowSample<PetPanelUI>
{
    public override void Fill(Stage stage)
    {
        SaveManager.Instance!.GrantPet("dog_steppe", saveNow: false);
        SaveManager.Instance.GrantPet("dog_husky", saveNow: false);
        PetManager.Instance!.SetPetHidden(true);
    }

    public override void Open(Stage stage) => Panel.Open();
}
