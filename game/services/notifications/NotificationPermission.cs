/*
 * Distinguishes a permission request still pending from its possible answers.
 */
namespace Quarnby;

public enum NotificationPermission
{
    NotRequested,
    Allowed,
    Denied,
    DeniedDontAskAgain,
    RequestPending,
    BlockedForApp,
}
