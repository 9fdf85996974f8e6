/*
 * Gives the scene an object that carries the ToolManager component.
 */
namespace Quarnby.Content;

internal static class ToolSetup
{
    [JoinsGame]
    public static void AddTo(Scene scene) => scene.Add("ToolManager").Add<ToolManager>();
}
