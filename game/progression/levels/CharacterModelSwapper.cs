namespace Quarnby;

/// <summary>Of the figures below its node it shows the one of the player's class.</summary>
[Unplaced("The player is dressed by skin, by the CharacterSkinController; both would set his skeleton and hands.")]
public sealed class CharacterModelSwapper : Component
{
    public CharacterModelEntry[] models = [];
    public Node? defaultModel;
    public Animator? playerAnimator;

    public CharacterModelEntry[] Entries => models;

    protected override void Started() => RefreshModel();

    public CharacterModelEntry? GetEntry(string? characterId) => Array.Find(models, entry => entry.characterId == characterId);

    public void RefreshModel()
    {
        var id = CharacterBonusManager.Instance?.ActiveCharacter?.characterId;
        if (GetEntry(id) is { modelRoot: { } model } entry)
        {
            ShowOnly(model);
            Animate(entry.avatar);
            ApplyCarryData(entry);
            return;
        }
        if (!string.IsNullOrEmpty(id))
            Log.Warning($"[CharacterModelSwapper] Модель для '{id}' не найдена, оставляем default");
        ShowOnly(defaultModel);
        ApplyCarryData(Array.Find(models, other => other.modelRoot == defaultModel && other.carrySocket is not null));
    }

    private void ShowOnly(Node? shown)
    {
        foreach (var model in models.Select(static entry => entry.modelRoot).Append(defaultModel))
            model?.IsActive = model == shown;
    }

    private void Animate(Rig? avatar)
    {
        if (avatar is null || (playerAnimator ??= Get<Animator>()) is not { } animator)
            return;
        animator.Rig = avatar;
        animator.Rebind();
        animator.Update(0);
    }

    private void ApplyCarryData(CharacterModelEntry? entry)
    {
        entry ??= new() { barrelPositionOffset = default, canisterPositionOffset = default };
        Node.GetInChildren<PlayerCarry>()
            ?.SetCarrySocket(
                entry.carrySocket,
                entry.barrelPositionOffset,
                entry.barrelEulerOffset,
                entry.canisterPositionOffset,
                entry.canisterEulerOffset,
                entry.canisterSocket
            );
    }
}
