/*
 * Answers which user is signed in, with an empty string when the manager or its id is missing.
 */
namespace Quarnby;

[Pending]
public static class ApartmentService
{
    public static string MyUid => CloudAuthManager.Instance?.CloudUserId ?? "";
}
