namespace Quarnby;

/// <summary>Where the player names his dog, sends it home or calls it, and chooses among those he owns.</summary>
public sealed class PetPanelUI : WindowPanel<PetPanelUI>
{
    private const float Volume = 0.9f;

    public Image iconImage = null!;
    public Label nameText = null!;
    public Label statusText = null!;
    public TextInput nameInput = null!;

    /// <summary>For a gamepad, in the place of the picture.</summary>
    public LetterKeys letterKeys = null!;
    public Node pictureRoot = null!;
    public Button saveButton = null!;
    public Button hideButton = null!;
    public Label hideText = null!;
    public Button prevPetButton = null!;
    public Button nextPetButton = null!;

    private double _nextStatusTick;

    public Label titleText => window.title;

    protected override float OpeningVolume => Volume;

    protected override void Prepare()
    {
        nameText.Verbatim();
        Listen(nameInput.Submitted, _ => OnSaveClicked());
        Listen(saveButton.Clicked, OnSaveClicked);
        Listen(hideButton.Clicked, OnHideClicked);
        Listen(prevPetButton.Clicked, OnPrevPet);
        Listen(nextPetButton.Clicked, OnNextPet);
    }

    protected override void Frame()
    {
        if (!IsOpen)
            return;
        if (Input.Device != InputDevice.Gamepad)
            ShowLetters(false);
        else if (TextInput.Focused == nameInput)
            ShowLetters(true);
        if (Time.RealNow >= _nextStatusTick)
            RefreshStatus();
    }

    public void Open()
    {
        ShowWindow();
        Refresh();
    }

    public void Toggle() => Toggle(Open);

    public void Refresh()
    {
        var pets = PetManager.Instance;
        iconImage.ShowOrHide((pets?.EligiblePetData ?? pets?.DefaultPet)?.icon);
        nameText.Text = pets?.PetDisplayName() ?? "";
        nameInput.Text = "";
        ShowLetters(false);
        hideButton.Show(pets is { HasActivePet: true } or { IsPetHiddenByUser: true });
        hideText.Text = pets is { IsPetHiddenByUser: true } ? Loc.GetOr("pet_call", "Позвать") : Loc.GetOr("pet_hide", "Спрятать");
        prevPetButton.Node.IsActive = nextPetButton.Node.IsActive = pets is not null && CanCycle(pets);
        RefreshStatus();
    }

    public void RefreshStatus()
    {
        _nextStatusTick = Time.RealNow + 1;
        statusText.Text =
            PetManager.Instance is not { } pets ? ""
            : pets.IsPetHiddenByUser ? Loc.GetOr("pet_hidden_status", "Спрятан")
            : pets.IsOwned(pets.ActivePetData?.petId) ? Loc.GetOr("pet_owned_status", "Ваш питомец")
            : pets.IsTrialActive() ? TrialLeftText(pets)
            : "";
    }

    public static string TrialLeftText(PetManager pets) =>
        Loc.GetOr("pet_trial_left", "С вами ещё {0} мин", Math.Max(1, (pets.TrialSecondsLeft() + 59) / 60));

    public void OnSaveClicked()
    {
        if (PetManager.Instance is not { } pets)
            return;
        pets.RenamePet(nameInput.Text);
        Refresh();
        GameSfx.Play2D("ui_confirm", Volume);
        HudHintToastUI.Instance?.Show(Loc.GetOr("pet_renamed_toast", "Теперь его зовут {0}!", pets.PetDisplayName()));
    }

    public void OnHideClicked()
    {
        if (PetManager.Instance is not { } pets)
            return;
        pets.SetPetHidden(!pets.IsPetHiddenByUser);
        GameSfx.Play2D("ui_confirm", Volume);
        HudHintToastUI.Instance?.Show(
            pets.IsPetHiddenByUser
                ? Loc.GetOr("pet_hidden_toast", "{0} побежал домой", pets.PetDisplayName())
                : Loc.GetOr("pet_called_toast", "{0} бежит к вам!", pets.PetDisplayName())
        );
        Refresh();
    }

    public void OnPrevPet() => CyclePet(-1);

    public void OnNextPet() => CyclePet(1);

    private void ShowLetters(bool areShown) => (letterKeys.Node.IsActive, pictureRoot.IsActive) = (areShown, !areShown);

    private static bool CanCycle(PetManager pets) => pets.GetOwnedPetIds().Count >= (pets.IsActivePetOnTrial ? 1 : 2);

    private void CyclePet(int step)
    {
        if (PetManager.Instance is not { } pets || !CanCycle(pets))
            return;
        var ids = pets.GetOwnedPetIds();
        var now = ids.IndexOf(pets.EligiblePetData?.petId ?? "");
        var next = now < 0 && pets.IsActivePetOnTrial ? Math.Min(step, 0) : Math.Max(now, 0) + step;
        pets.SetActivePet(ids[(ids.Count + next) % ids.Count]);
        GameSfx.Play2D("ui_tab_switch", Volume);
        Refresh();
    }
}
