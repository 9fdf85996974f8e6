namespace Quarnby;

public enum MiniFactoryLine
{
    Forge,
    Joinery,
    Chem,
    Asphalt,
}
