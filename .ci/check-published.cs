#:property PublishAot=false
// Whether all code in a published folder is for its system, and the folder small enough to be sent:
// dotnet run .ci/check-published.cs -- linux-x64 FOLDER
using System.Reflection.PortableExecutable;

const int LargestMegabytes = 200;
const int TranslatedForLinux = (int)Machine.Amd64 ^ 0x7B79;

var (system, folder) = (args[0], new DirectoryInfo(args[1]));
var files = folder.GetFiles("*", SearchOption.AllDirectories);
var foreign = files.Where(file => SystemOf(file) is { } other && other != system).Select(file => file.FullName).ToList();
foreign.ForEach(name => Console.Error.WriteLine($"This isn't for {system}: {name}"));
var megabytes = files.Sum(file => file.Length) / 1_000_000;
Console.WriteLine($"{system}: {files.Length} files, {megabytes} MB");
return foreign.Count == 0 && megabytes < LargestMegabytes ? 0 : 1;

// Null for what runs everywhere, and for what is no code.
static string? SystemOf(FileInfo file)
{
    using var content = file.OpenRead();
    Span<byte> start = stackalloc byte[4];
    content.ReadAtLeast(start, start.Length, throwOnEndOfStream: false);
    if (start.SequenceEqual("\u007fELF"u8))
        return "linux-x64";
    if (!start.StartsWith("MZ"u8))
        return null;
    content.Position = 0;
    var headers = new PEHeaders(content);
    if (headers.CorHeader is { ManagedNativeHeaderDirectory.Size: 0 })
        return null;
    return (int)headers.CoffHeader.Machine switch
    {
        (int)Machine.Amd64 => "win-x64",
        TranslatedForLinux => "linux-x64",
        var machine => $"machine {machine:x}",
    };
}
