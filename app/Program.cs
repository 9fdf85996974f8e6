using System.Reflection;
using Quarnby.Engine;

try
{
    using var window = GameWindow.Open("Quarnby", 1280, 720);
    GameLoop.Start("Game", [Assembly.Load("Quarnby.Game"), Assembly.Load("Quarnby.Content")]);
    window.Run();
    return 0;
}
catch (NoGraphicsException reason)
{
    Console.Error.WriteLine(reason.Message);
    return 1;
}
