using System.Runtime.CompilerServices;
using Vorn.Services.Words;

namespace Vorn.Services.Tests.Words;

public class WordBankTests
{
    static string Folder([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../../content/words");

    [Fact]
    public void Every_word_keeps_the_rules()
    {
        var problems = WordRules.Check(WordBank.Load(Folder())).ToList();
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }
}
