using System.Reflection;
using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>All windows share one stage, and each is opened three times: every language comes with another device.</summary>
public class WindowsEverywhereTests
{
    private static readonly (string Language, Hands Hands)[] Rounds = [("ru", Hands.Mouse), ("de", Hands.Keyboard), ("ar", Hands.Gamepad)];

    private readonly List<string> _findings = [];
    private readonly HashSet<Modal> _seen = [];

    /// <summary>For the eye: QUARNBY_SHEETS names the folder, QUARNBY_LANGUAGE another language than English.</summary>
    [Fact]
    public void Every_window_is_drawn_on_sheets()
    {
        var folder = Environment.GetEnvironmentVariable("QUARNBY_SHEETS")!;
        Assert.SkipWhen(folder is null, "QUARNBY_SHEETS names no folder.");
        var language = Environment.GetEnvironmentVariable("QUARNBY_LANGUAGE") ?? "en";
        using var sheet = new ContactSheet(Path.Combine(Directory.CreateDirectory(folder).FullName, $"windows-{language}"), 3, 4, 640, 360);
        Stage.AlwaysDraws = true;
        try
        {
            var samples = AllSamples();
            using (var stage = Stage.NewGame())
                DrawAll(stage, samples.FindAll(static s => s.OwnStage is null), language, sheet);
            foreach (var sample in samples.Where(static s => s.OwnStage is not null))
            {
                using var stage = sample.OwnStage!();
                DrawAll(stage, [sample], language, sheet);
            }
        }
        finally
        {
            Stage.AlwaysDraws = false;
        }
        Findings.None(_findings, "some windows are missing on the sheets, or their texts don't fit.");
    }

    /// <summary>What can be paid for must look the same in a window that was open as in one that is opened afterwards.</summary>
    [Fact]
    public void The_buttons_of_an_open_window_follow_what_the_player_has()
    {
        using var stage = Stage.NewGame();
        foreach (var sample in AllSamples().Where(static s => s.OwnStage is null))
        {
            SetBalances(100_000_000);
            sample.Fill(stage);
            SetBalances(100_000_000);
            sample.Open(stage);
            stage.Run(0.5);
            SetBalances(0);
            stage.Run(1.1);
            var followed = ReadyButtons();
            Leave();
            sample.Open(stage);
            stage.Run(0.5);
            foreach (var (button, isReady) in ReadyButtons())
                if (followed.TryGetValue(button, out var wasReady) && wasReady != isReady)
                    _findings.Add(
                        $"{sample.Name}: {Interface.PathOf(button.Node)} is {(wasReady ? "" : "not ")}ready until it is opened anew"
                    );
            Leave();
        }
        Findings.None(_findings, "hear the wallet in the window's ListenWhileOpen.");

        void Leave()
        {
            WindowPanel.LeaveAll();
            stage.RunUntil(static () => Modal.Topmost is null, within: 3);
        }
    }

    [Fact]
    public void Every_window_opens_reads_well_is_worked_by_every_device_and_closes()
    {
        var samples = AllSamples();
        using (var stage = Stage.NewGame())
        {
            if (VisitAll(stage, samples.FindAll(static s => s.OwnStage is null)))
                FindUnseen(samples);
        }
        foreach (var sample in samples.Where(static s => s.OwnStage is not null))
        {
            using var stage = sample.OwnStage!();
            VisitAll(stage, [sample]);
        }
        Findings.None(_findings, "mend the window's layout or texts, or its WindowSample<T> (tests/README.md).");
    }

    private static void SetBalances(int amount)
    {
        PlayerWallet.Instance!.SetMoney(amount);
        PlayerWallet.Instance.SetGems(amount);
        if (!ContractManager.Instance!.TrySpendOrders(ContractManager.Instance.Orders - amount))
            ContractManager.Instance.AddOrders(amount - ContractManager.Instance.Orders);
    }

    private static Dictionary<Button, bool> ReadyButtons() =>
        Modal.Topmost?.Node.GetAllInChildren<Button>().ToDictionary(static b => b, static b => b is { IsUsable: true, IsReady: true })
        ?? [];

    private static List<WindowSample> AllSamples()
    {
        var given = Kinds<WindowSample>(typeof(WindowSample).Assembly)
            .Where(static t => t != typeof(PlainSample))
            .Select(static t => (WindowSample)Activator.CreateInstance(t)!)
            .ToList();
        var plain = Kinds<WindowPanel>(typeof(WindowPanel).Assembly, typeof(Content.Balance).Assembly)
            .Where(t => !IsExcused(t) && !given.Exists(s => s.PanelType == t))
            .Select(static t => new PlainSample(t));
        return [.. given.Concat(plain).OrderBy(static s => s.Name, StringComparer.Ordinal)];
    }

    private static IEnumerable<Type> Kinds<T>(params Assembly[] assemblies) =>
        assemblies.SelectMany(static a => a.GetTypes()).Where(static t => !t.IsAbstract && t.IsSubclassOf(typeof(T)));

    private static bool IsExcused(Type type) => type.IsDefined(typeof(UnplacedAttribute));

    /// <returns>False when a window that stays open hides the rest.</returns>
    private bool VisitAll(Stage stage, List<WindowSample> samples)
    {
        stage.TypeOn(Keyboard.Strange);
        foreach (var (language, hands) in Rounds)
        {
            LocalizationManager.Instance!.SetLanguage(language);
            foreach (var sample in samples)
            {
                var visit = new WindowVisit(stage, sample, hands);
                visit.Make(isFirst: language == Rounds[0].Language);
                _findings.AddRange(visit.Faults.Select(fault => $"{sample.Name}: {fault}"));
                _seen.UnionWith(visit.Seen);
                if (Modal.Topmost is not null)
                    return false;
            }
        }
        return true;
    }

    private void DrawAll(Stage stage, List<WindowSample> samples, string language, ContactSheet sheet)
    {
        LocalizationManager.Instance!.SetLanguage(language);
        foreach (var sample in samples)
        {
            var visit = new WindowVisit(stage, sample, Hands.Mouse) { Sheet = sheet };
            visit.Make(isFirst: true);
            _findings.AddRange(visit.Faults.Select(fault => $"{sample.Name}: {fault}"));
        }
    }

    /// <summary>Questions inside a window, and windows that were built without the kit.</summary>
    private void FindUnseen(List<WindowSample> samples)
    {
        foreach (var modal in Scenes.FindAll<Modal>(evenInactive: true).Except(_seen))
        {
            // The intro's card has no way out but its own buttons, and the night of a sleep has none at all.
            if (modal.Node == GameIntroFTUE.Instance?.introPanel || modal.Node == SleepOverlayUI.Instance?.group.Node)
                continue;
            var path = Interface.PathOf(modal.Node);
            if (modal.Node.GetInParents<WindowPanel>()?.GetType() is not { } owner)
                _findings.Add($"{path} belongs to no WindowPanel: build it with the kit (game/README.md)");
            else if (
                !IsExcused(owner)
                && modal != modal.Node.GetInParents<WindowPanel>()!.window.modal
                && !samples.Exists(s => s.PanelType == owner && s.OwnStage is not null)
            )
                _findings.Add($"{path} was never opened: write one more WindowSample<{owner.Name}> that opens it");
        }
    }

    private sealed class PlainSample(Type panel) : WindowSample
    {
        public override Type PanelType => panel;
        public override string Name => panel.Name;

        public override void Open(Stage stage)
        {
            if (
                panel.GetMethod("Open", []) is not { } open
                || Scenes.FindAll<WindowPanel>(evenInactive: true).Find(panel.IsInstanceOfType) is not { } found
            )
                return;
            open.Invoke(found, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
    }
}
