/*
 * Describes one tool by its id, with its own durability and fuel.
 */
namespace Quarnby;

public sealed class ToolInstanceSaveData
{
    public string id = "";
    public int durability;
    public int fuel; // chops left
}
