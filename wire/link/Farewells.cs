/*
 * Adds 4000 to a farewell's number and takes it off again, so TooBig (5) travels as 4005; null or
 * unknown statuses become Lost.
 */
using System.Net.WebSockets;

namespace Quarnby.Wire;

internal static class Farewells
{
    private const int FirstStatus = 4000;

    public static WebSocketCloseStatus ToStatus(this Farewell farewell) => (WebSocketCloseStatus)(FirstStatus + (int)farewell);

    public static Farewell ToFarewell(this WebSocketCloseStatus? status) =>
        (Farewell)((int)(status ?? 0) - FirstStatus) is var farewell && Enum.IsDefined(farewell) ? farewell : Farewell.Lost;
}
