namespace Quarnby;

/// <summary>A computer opponent's seat in a match.</summary>
public sealed class NpcAiPlayer(string? name, BilliardAI? ai, BilliardAiSkill skill, BilliardNpcProfile? profile) : IBilliardPlayer
{
    public string DisplayName { get; } = string.IsNullOrEmpty(name) ? "NPC" : name;
    public BilliardNpcProfile? Profile => profile;
    public bool IsLocalHuman => false;

    public void BeginTurn(BilliardGameState state, Action<ShotInput> submit)
    {
        if (ai.Live is { } driver)
        {
            driver.BeginThinking(state, skill, submit);
            return;
        }
        Log.Warning("[NpcAiPlayer] Нет BilliardAI на столе — бью наугад.");
        submit(new() { power = 0.4f });
    }

    public void CancelTurn() => ai.Live?.Cancel();
}
