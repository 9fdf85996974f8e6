/*
 * Chooses the fade at a minimum screen size; unset fields hold None.
 */
namespace Quarnby;

public enum MinScreenSizeFadeMode
{
    None,
    Crossfade,
    AnimatedCrossfade,
}
