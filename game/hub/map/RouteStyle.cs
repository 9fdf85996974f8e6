/*
 * Picks which of two mesh layouts WorldRoutePathRenderer builds: a band or dashes.
 */
namespace Quarnby;

public enum RouteStyle
{
    SolidLine = 0,
    Dashes = 1,
}
