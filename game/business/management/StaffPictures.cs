/*
 * Puts an employee's portrait on an image, or the given default where the staff manager is absent
 * or has none.
 */
namespace Quarnby;

internal static class StaffPictures
{
    public static void Show(this Image picture, StaffData staff, Sprite? defaultPortrait) =>
        picture.ShowOrHide(StaffManager.Instance?.GetStaffPortrait(staff) ?? defaultPortrait);
}
