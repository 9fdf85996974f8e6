namespace Quarnby;

internal static class StaffPictures
{
    public static void Show(this LatePicture picture, StaffData staff, Sprite? defaultPortrait) =>
        picture.Show(staff, () => StaffManager.Instance?.GetStaffPortrait(staff) ?? defaultPortrait);
}
