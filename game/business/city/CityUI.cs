namespace Quarnby;

[Pending]
public static class CityUI
{
    public static bool HasPanel => false;
    public static bool IsOpen => false;

    public static bool Open() => false;
}
