/*
 * Static entry point taking the challenged player's actor number and nickname.
 */
namespace Quarnby;

[Pending]
public sealed class FistFightDialogUI : Component
{
    public static void OpenChallenge(int actorNumber, string nickname) { }
}
