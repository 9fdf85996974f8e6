namespace Quarnby;

[Pending]
public sealed class Veltra_SkidmarksManager : Veltra_Singleton<Veltra_SkidmarksManager>
{
    public void CleanSkidmarks() { }

    public void CleanSkidmarks(int groundIndex) { }
}
