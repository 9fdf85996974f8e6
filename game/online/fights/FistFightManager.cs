namespace Quarnby;

[Pending]
public sealed class FistFightManager : Manager<FistFightManager>
{
    public bool IsFighting => false;

    public bool CanShowChallenge(int actorNumber) => false;

    public string? ChallengeError(int actorNumber) => null;
}
