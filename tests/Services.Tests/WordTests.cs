/*
 * Checks which words a child is offered on a day, how its answers change that, and what school
 * lists, quizzes and parents' reports make of them. The tests share a simple cycle: Today asks for
 * the content as it stands at the end of a day, Answer builds the event for one practice, and
 * posting that event changes what the next call offers. The day is sent with the request, so
 * months pass without moving the clock; only the school test moves it, because assignments follow
 * the services' own time.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Vorn.Services.Tests;

public class WordTests : ServicesTest
{
    /// <summary>
    /// The end of the first day as it is sent to the services. Practices are dated some hours
    /// before such an end to fall within the day: eight hours before this one is 19:00 on 1 March.
    /// </summary>
    private static readonly DateTime FirstDayEnd = new(2026, 3, 2, 3, 0, 0, DateTimeKind.Utc);

    [Fact]
    public async Task Words_come_back_on_schedule_and_a_batch_counts_once()
    {
        var device = NewDevice();
        var child = await device.StartFamily();
        var today = await Today(device, child, FirstDayEnd, newWords: 3);
        Assert.Equal(3, today.Count);
        var word = today[0]!;
        var id = (string)word["id"]!;
        Assert.Empty(word["completedActivities"]!.AsArray());
        Assert.Equal(2, word["availableActivities"]!.AsArray().Count);
        // A word's id is its spelling, which its syllables must add up to.
        Assert.Equal(id, string.Concat(word["syllables"]!.AsArray().Select(syllable => (string)syllable!["text"]!)));

        // On which days the word is practised when the child solves whatever is offered.
        var days = new List<int>();
        for (var day = 0; day < 70; day++)
        {
            var dayEnd = FirstDayEnd.AddDays(day);
            // The content is asked for again after each answer, because solving one practice can
            // leave another on the same day: the first day has two, hence the two zeros expected
            // below.
            while (await Offered(dayEnd) is { } practice)
            {
                days.Add(day);
                var answer = Answer(id, practice, dayEnd.AddHours(-8));
                await device.Post($"/users/{child}/activity", $"[{answer}]");
                // The same event, id included, is sent again. It must be accepted but not counted,
                // or the word would run ahead of its schedule.
                Assert.Equal("ok", (await device.Post($"/users/{child}/activity", $"[{answer}]")).Outcome);
            }
            // Once more for fun, which must not use up a step.
            await device.Post($"/users/{child}/activity", $"[{Answer(id, "AssembleSyllables", dayEnd.AddHours(-7))}]");
        }
        // After the first day the gaps double: 1, 2, 4, 8, 16 and 32 days lead from day 0 to day
        // 63, which is why 70 days are played.
        Assert.Equal([0, 0, 1, 3, 7, 15, 31, 63], days);
        // Mastered, it comes back once more when it could have been forgotten.
        Assert.Null(await Offered(FirstDayEnd.AddDays(100)));
        Assert.NotNull(await Offered(FirstDayEnd.AddDays(160)));
        // Each success that counts brings one star: 8 practices on schedule and 70 for fun make
        // 78, and the 8 repeated events add nothing.
        Assert.Equal("""{"practisedTotal":1,"masteredTotal":1,"starsTotal":78}""", (await device.Get($"/nuvira/word-stats/{child}")).Text);

        // Gives the first practice offered for the word, or null when the day's content does not
        // hold it, which ends the loop above.
        async Task<string?> Offered(DateTime dayEnd) => (string?)(await Today(device, child, dayEnd, newWords: 3))
            .FirstOrDefault(offered => (string)offered!["id"]! == id)?["availableActivities"]![0];
    }

    [Fact]
    public async Task Mistakes_bring_a_word_back_and_a_backlog_holds_new_ones_up()
    {
        var device = NewDevice();
        var child = await device.StartFamily();
        // A fixed seed draws the same sequence of mistakes on each run.
        var chance = new Random(7);
        var (met, mostDue, daysWithoutNew) = (new HashSet<string>(), 0, 0);
        for (var day = 0; day < 60; day++)
        {
            // Two weeks of holidays in between.
            if (day is > 30 and < 45)
                continue;
            var dayEnd = FirstDayEnd.AddDays(day);
            var (first, newToday) = (true, 0);
            for (var words = await Practices(); words.Count > 0; words = await Practices())
            {
                // Taken from the first list of a day, and only before the holidays, whose backlog
                // would swell it.
                if (first && day < 30)
                    mostDue = Math.Max(mostDue, words.Count);
                (first, newToday) = (false, newToday + words.Count(word => met.Add((string)word!["id"]!)));
                // This is lazy: chance is drawn and event ids are made while the Join below reads
                // it, so it must be read just once. Where a mistake is drawn, the wrong answer is
                // dated an hour before the right one, and the word is still solved that day.
                var answers = words.SelectMany(word =>
                {
                    var (id, practice) = ((string)word!["id"]!, (string)word["availableActivities"]![0]!);
                    var right = Answer(id, practice, dayEnd.AddHours(-8));
                    return chance.NextDouble() < 0.3 ? new[] { Answer(id, practice, dayEnd.AddHours(-9), success: false), right } : [right];
                });
                await device.Post($"/users/{child}/activity", $"[{string.Join(',', answers)}]");
                // Each request may bring up to three more new words, so a day ends once three have
                // been met, even if practices are left.
                if (newToday >= 3)
                    break;
            }
            daysWithoutNew += newToday == 0 ? 1 : 0;

            async Task<List<JsonNode?>> Practices() => [.. (await Today(device, child, dayEnd, 3)).Where(word => word!["availableActivities"]!.AsArray().Count > 0)];
        }
        Assert.InRange(mostDue, 10, 24);
        Assert.InRange(daysWithoutNew, 5, 30);
        // Three new words on each of the 46 days played would make 138, so the upper bound of 130
        // fits a list that holds new words back.
        Assert.InRange(met.Count, 60, 130);
    }

    [Fact]
    public async Task A_school_child_that_plays_every_day_has_done_its_list_by_Sunday()
    {
        var device = NewDevice();
        const string Redirect = "rovlexgame://login?deep_link_value=login_with_clever";
        // The sign-in page carries a code in its text, which the login below takes together with
        // the same redirect.
        var page = await new HttpClient().GetStringAsync($"{Services.Address}/authorise/clever?response_type=code&redirect_uri={Uri.EscapeDataString(Redirect)}");
        await device.Post($"/auth/login?redirectUrl={Uri.EscapeDataString(Redirect)}", new { clever_auth_code = Regex.Match(page, "code=([^\"]+)").Groups[1].Value });
        var child = (string)(await device.Post("/users", new { name = "Mia", reading_age = 9, locale = "US" })).Json["guid"]!;
        var task = (await device.Get("/nuvira/assignment")).Json["assignments"]![0]!;
        var monday = ((DateTime)task["startDt"]!).ToUniversalTime();
        var asked = await List();
        // Day 1 is Monday itself, as its answers lie 18 hours after the start. The second round
        // asks for no new words and takes up practices that the first round's answers have left
        // open.
        for (var day = 1; day <= 7; day++)
            foreach (var newWords in (int[])[3, 0])
                foreach (var word in await Today(device, child, monday.AddDays(day).AddHours(4), newWords))
                    if (word!["availableActivities"]!.AsArray() is { Count: > 0 } offered)
                        await device.Post($"/users/{child}/activity", $"[{Answer((string)word["id"]!, (string)offered[0]!, monday.AddDays(day).AddHours(-6))}]");
        // The same words in the same order, now all completed.
        Assert.Equal(asked.Select(word => word.Replace("False", "True")), await List());
        // The reward can still be fetched next week.
        Clock.Ahead = TimeSpan.FromDays(7);
        Assert.Equal((string)task["id"]!, (string)(await device.Get("/nuvira/assignment")).Json["assignments"]![1]!["id"]!);
        // Once it knows every word there is nothing to ask for.
        var bank = Vorn.Services.Words.WordBank.Load(Path.Combine(new ServiceOptions().ContentFolder, "words"));
        await device.Post($"/users/{child}/activity", $"[{string.Join(',', bank.Words.Select(word => Answer(word.Id, "AssembleSyllables", monday)))}]");
        // Ahead counts from the present, not from the jump above, so this is two weeks further on,
        // when the earlier lists are gone too.
        Clock.Ahead = TimeSpan.FromDays(21);
        Assert.Empty((await device.Get("/nuvira/assignment")).Json["assignments"]!.AsArray());

        async Task<List<string>> List() =>
            [.. (await device.Get($"/nuvira/wordList/{task["wordList"]!["id"]}")).Json["words"]!.AsArray().Select(word => $"{word!["id"]} {(bool)word["completed"]!}")];
    }

    [Fact]
    public async Task What_was_learned_under_a_wrong_clock_comes_back()
    {
        var device = NewDevice();
        var child = await device.StartFamily();
        var later = FirstDayEnd.AddDays(400);
        var id = (string)(await Today(device, child, later, 1))[0]!["id"]!;
        foreach (var practice in new[] { "AssembleSyllables", "MatchSynonyms" })
            await device.Post($"/users/{child}/activity", $"[{Answer(id, practice, later.AddHours(-8))}]");
        // The answers lie about 400 days ahead of this day, yet the word is offered now instead of
        // waiting for a date after them.
        Assert.Contains(await Today(device, child, FirstDayEnd, 0), word => (string)word!["id"]! == id && word["availableActivities"]!.AsArray().Count > 0);
        // One answer dated on the right day is enough to settle the word: nothing is left to
        // practise that day.
        await device.Post($"/users/{child}/activity", $"[{Answer(id, "MatchSentenceBlank", FirstDayEnd.AddHours(-8))}]");
        Assert.DoesNotContain(await Today(device, child, FirstDayEnd, 0), word => word!["availableActivities"]!.AsArray().Count > 0);
    }

    [Fact]
    public async Task Even_the_oldest_child_gets_new_words_for_months_and_babyish_ones_last()
    {
        var device = NewDevice();
        await device.StartFamily();
        var child = (string)(await device.Post("/users", new { name = "Zoe", reading_age = 12, locale = "US" })).Json["guid"]!;
        var bank = Vorn.Services.Words.WordBank.Load(Path.Combine(new ServiceOptions().ContentFolder, "words"));
        var ages = new List<int>();
        for (var day = 0; day < 100; day++)
        {
            var dayEnd = FirstDayEnd.AddDays(day);
            var today = await Today(device, child, dayEnd, 3);
            Assert.True(today.Count >= 3);
            // A word without completed practices is new to the child, so the ages are gathered in
            // the order in which words are first offered.
            ages.AddRange(today.Where(word => word!["completedActivities"]!.AsArray().Count == 0).Select(word => bank.Find((string)word!["id"]!)!.ReadingAge));
            var answers = from word in today from practice in word!["availableActivities"]!.AsArray() select Answer((string)word["id"]!, (string)practice!, dayEnd.AddHours(-5));
            await device.Post($"/users/{child}/activity", $"[{string.Join(',', answers)}]");
        }
        // Distinct keeps the order of first appearance, so words for age 11 turn up only after
        // some for 12, and those for 10 after that.
        Assert.Equal([12, 11, 10], ages.Distinct());
    }

    [Fact]
    public async Task Each_child_has_its_own_words_and_quiz()
    {
        var device = NewDevice();
        var (ann, bob) = (await device.StartFamily(), (string)(await device.Post("/users", new { name = "Bob", reading_age = 11, locale = "UK" })).Json["guid"]!);
        var words = (await Today(device, ann, FirstDayEnd, 8)).Select(word => (string)word!["id"]!).ToList();
        Assert.Empty((await Today(device, bob, FirstDayEnd, 8)).Select(word => (string)word!["id"]!).Intersect(words));
        await device.Post($"/users/{ann}/activity", $"[{string.Join(',', words.Select(word => Answer(word, "AssembleSyllables", FirstDayEnd.AddHours(-5))))}]");

        var quiz = (await device.Get($"/nuvira/pop-quiz/{ann}", ("locale", "US"))).Json.AsArray();
        Assert.Equal(5, quiz.Count);
        Assert.All(quiz, word => Assert.StartsWith("PopQuiz", (string)word!["availableActivities"]!.AsArray().Single()!));
        // Bob has practised nothing yet, so there is nothing to quiz him on.
        Assert.Empty((await device.Get($"/nuvira/pop-quiz/{bob}", ("locale", "UK"))).Json.AsArray());

        var page = (await device.Get($"/nuvira/completed/{ann}?page=2&pageSize=5", ("locale", "US"))).Json;
        // Eight words in pages of five make two pages, and the second holds the remaining three.
        Assert.Equal((3, 8, 2), (page["data"]!.AsArray().Count, (int)page["paging"]!["totalWords"]!, (int)page["paging"]!["totalPages"]!));
        // Here the request lacks the locale and the time of day's end that Today sends, and is
        // refused.
        Assert.Equal("Validation", (await device.Get($"/nuvira/content/{ann}?new_word_count=3")).Outcome);

        // An unknown id is listed under errors and does not cost the known word its answer.
        var byId = (await device.Get($"/nuvira/words?wordIds={words[0]}&wordIds=nonsense", ("locale", "US"))).Json;
        Assert.Equal(words[0], (string)byId["data"]![words[0]]!["fullWord"]!["text"]!);
        Assert.Equal("nonsense", (string)byId["errors"]![0]!["id"]!);
    }

    [Fact]
    public async Task Events_never_stop_the_sender()
    {
        var device = NewDevice();
        var child = await device.StartFamily();
        foreach (var path in new[] { $"/users/{child}/activity", $"/nuvira/report/{child}" })
        {
            // One batch holds a numeric id, a text for a truth value, a bare number, an empty
            // object and the last date there is. None of them may make the request fail.
            Assert.Equal("ok", (await device.Post(path, """[{"eventId":5},{"success":"?"},7,{},{"eventId":"1","targetId":"giggle","activity":"MatchSynonyms","success":true,"endDt":"9999-12-31T23:59:59Z"}]""")).Outcome);
            // The frame is still checked: a body that is no list is refused, and so is an unknown
            // child, even with an empty list.
            Assert.Equal("Validation", (await device.Post(path, "{}")).Outcome);
            Assert.Equal("Validation", (await device.Post(path.Replace(child, Guid.NewGuid().ToString()), "[]")).Outcome);
        }
    }

    [Fact]
    public async Task Parents_read_what_their_children_did()
    {
        var device = NewDevice();
        var child = await device.StartFamily("<Ann>");
        // One success and one failure give the 50 % looked for below.
        await device.Post($"/users/{child}/activity", $"[{Answer("giggle", "AssembleSyllables", FirstDayEnd)},{Answer("giggle", "MatchSynonyms", FirstDayEnd, false)}]");
        // An event without data or dates must not cost the parents their report.
        const string Played = """[{"eventId":"0","eventDt":"2026-03-01T10:00:00Z","type":"timePlayed"},{"eventId":"2","eventDt":"2026-03-01T10:00:00Z","type":"timePlayed","data":{"startDt":null,"endDt":1}},{"eventId":"1","eventDt":"2026-03-01T10:00:00Z","type":"timePlayed","data":{"startDt":"2026-03-01T10:00:00Z","endDt":"2026-03-01T10:25:00Z"}}]""";
        await device.Post($"/nuvira/report/{child}", Played);
        // The same events again: the report must still say 25 minutes, not 50.
        await device.Post($"/nuvira/report/{child}", Played);

        var url = (string)(await device.Get("/nuvira/report/access")).Json["url"]!;
        var page = await new HttpClient().GetStringAsync(url);
        foreach (var text in new[] { "&lt;Ann&gt;", "giggle", "25 minutes", "50 %" })
            Assert.Contains(text, page);
        // GetStringAsync throws on an error status, so a changed address must bring an ordinary
        // page that does not name the child.
        Assert.DoesNotContain("Ann", await new HttpClient().GetStringAsync(url + "x"));
    }

    private static async Task<JsonArray> Today(Device device, string child, DateTime dayEnd, int newWords) =>
        (await device.Get($"/nuvira/content/{child}?new_word_count={newWords}", ("locale", "US"), ("now_dt", dayEnd.ToString("O")))).Json.AsArray();

    /// <summary>
    /// Each call makes a new event id. To send the same event twice, keep the string and post it
    /// again.
    /// </summary>
    private static string Answer(string word, string practice, DateTime at, bool success = true) => new JsonObject
    {
        ["targetId"] = word,
        ["success"] = success,
        ["endDt"] = at,
        ["startDt"] = at,
        ["activity"] = practice,
        ["eventId"] = Guid.NewGuid().ToString(),
    }.ToJsonString();
}
