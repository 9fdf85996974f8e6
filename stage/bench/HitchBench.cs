/*
 * Looks for long frames while a staged game opens its windows, drives, visits interiors and lives
 * through a day of business. Run hands each activity to Watch.During under a label. Watch is
 * joined to the renderer's BeforeRender, where it draws the frame, compares the thread time spent
 * since the last mark with the limit and prints the frames above it with their costliest passes.
 */
using System.Runtime;
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>Frames in which the game halts: each window and place for the first time, the wheel, and hours of business.</summary>
internal static class HitchBench
{
    /// <summary>Milliseconds of the game's own thread. The software renderer fills the pixels meanwhile.</summary>
    private const double Felt = 45;
    private const float Frame = 0.04f;
    private const int Causes = 4;

    public static void Run()
    {
        using var stage = Stage.NewGame(draw: true, online: true);
        Console.WriteLine($"frames above {Felt} ms; \"code\" is its first use, which is translated in the menu for players");
        // These twenty frames are drawn before the watch exists, so the start-up is not reported.
        ViewsBench.Draw(stage, 20, null);
        using var watch = new Watch(stage);
        watch.During("the first save", () => stage.Run(3, Frame));
        OpenWindows(stage, watch);
        watch.During("getting in", () => stage.GetIn(CarEnterExit.All[0].Node));
        watch.During("driving", () => stage.DriveTo(993, 380));
        watch.During("getting out", stage.GetOut);
        watch.During("the casino", () => Visit(stage, CasinoZone.Instance!.Enter));
        MotelManager.Instance!.TryBook(1, free: true);
        watch.During("the motel", () => Visit(stage, MotelManager.Instance.EnterRoom));
        WholeCompany.Grow(stage);
        // Six steps of 4 hours make up the day. The label is read after the skip and so names the
        // hour reached.
        for (var hour = 0; hour < 24; hour += 4)
        {
            DaysWork.Do(stage);
            GameTimeManager.Instance!.SkipHours(4, notifyDays: true);
            watch.During($"{GameTimeManager.Instance.CurrentHour} o'clock", () => stage.Run(4, Frame));
        }
    }

    private static void OpenWindows(Stage stage, Watch watch)
    {
        // Inactive windows are included because a closed one may be inactive. Those without a
        // public Open that takes no arguments are passed over.
        foreach (var window in Scenes.FindAll<WindowPanel>(evenInactive: true))
            if (window.GetType().GetMethod("Open", []) is { } open)
                watch.During(
                    window.GetType().Name,
                    () =>
                    {
                        open.Invoke(window, null);
                        stage.Run(0.8, Frame);
                        window.Close();
                        stage.Run(0.2, Frame);
                    }
                );
    }

    /// <summary>
    /// Works for the casino and the motel alike, as both waits go by the apartment loader. Each
    /// waits for the loader to finish, so that leaving doesn't begin during the way in.
    /// </summary>
    private static void Visit(Stage stage, Func<bool> enter)
    {
        var loader = ApartmentInteriorLoader.Instance!;
        enter();
        stage.RunUntil(() => !loader.IsBusy);
        stage.Run(1, Frame);
        loader.Exit();
        stage.RunUntil(() => !loader.IsBusy);
    }

    /// <summary>Draws every frame that the stage runs, and tells of the long ones.</summary>
    private sealed class Watch : IDisposable
    {
        private readonly Stage _stage;
        private string _doing = "";
        private double _began,
            _translated;

        /// <summary>
        /// Time the runtime has spent compiling on this thread so far; the difference between two
        /// readings is the share of one frame.
        /// </summary>
        private static double Translated => JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds;

        public Watch(Stage stage)
        {
            _stage = stage;
            PassClock.Meter = static () => ThreadClock.Milliseconds;
            Renderer.BeforeRender.Join(EndFrame);
        }

        /// <summary>
        /// The marks are set anew before the action, so that time spent since the last frame is not
        /// charged to it.
        /// </summary>
        public void During(string doing, Action act)
        {
            _doing = doing;
            BeginFrame();
            act();
        }

        /// <summary>
        /// Takes the handler off and clears the meter, so that nothing is drawn or timed for this
        /// watch afterwards. As the later using in Run, it is disposed before the stage it draws.
        /// </summary>
        public void Dispose()
        {
            Renderer.BeforeRender.Leave(EndFrame);
            PassClock.Meter = null;
        }

        private void BeginFrame()
        {
            (_began, _translated) = (ThreadClock.Milliseconds, Translated);
            PassClock.Begin();
        }

        private void EndFrame()
        {
            _stage.Draw();
            // The pattern both tests the limit and keeps the measured value for the message.
            if (ThreadClock.Milliseconds - _began is > Felt and var spent)
                Console.WriteLine(
                    $"{_doing, -28}{spent, 5:0} ms, code {Translated - _translated, 3:0}; "
                        + string.Join(
                            ", ",
                            PassClock
                                .Passes.OrderByDescending(static pass => pass.Value)
                                .Take(Causes)
                                .Select(static pass => $"{pass.Key} {pass.Value:0}")
                        )
                );
            // The next frame starts after the report is written, so the printing is not counted
            // against it.
            BeginFrame();
        }
    }
}
