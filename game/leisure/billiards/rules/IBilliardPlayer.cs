namespace Quarnby;

/// <summary>One of the two at a table.</summary>
public interface IBilliardPlayer
{
    string DisplayName { get; }
    bool IsLocalHuman { get; }

    /// <param name="submit">Takes the shot; called at most once, and never after <see cref="CancelTurn"/>.</param>
    void BeginTurn(BilliardGameState state, Action<ShotInput> submit);

    void CancelTurn();
}
