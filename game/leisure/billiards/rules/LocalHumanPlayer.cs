namespace Quarnby;

/// <summary>A person at this device, whose shots the panel hands in.</summary>
public sealed class LocalHumanPlayer(string? name) : IBilliardPlayer
{
    private Action<ShotInput>? _submit;

    public string DisplayName { get; } = string.IsNullOrEmpty(name) ? "Player" : name;
    public bool IsLocalHuman => true;
    public bool IsTurnActive => _submit is not null;

    public void BeginTurn(BilliardGameState state, Action<ShotInput> submit) => _submit = submit;

    public void CancelTurn() => _submit = null;

    public bool Submit(ShotInput shot)
    {
        if (_submit is not { } submit)
            return false;
        _submit = null;
        submit(shot);
        return true;
    }
}
