/*
 * Fetches the learning content of a child: new words, quizzes, collections, lists and assignments.
 * Requests go through the Get helper, which adds the version to the path; the locale travels as a
 * header and ids are escaped into the address. The caller chooses T, the type an item is read
 * into, so nothing here depends on the shape of a word.
 */
using System.Globalization;
using System.Text.Json.Serialization;

namespace Vorn.Core.VornBackend;

/// <summary>The words that a child learns.</summary>
public sealed partial class AppBackend
{
    /// <param name="now">The end of the play day that the words are for.</param>
    public Task<List<T>> GetWordEngineContentAsync<T>(
        string userGuid, string locale, DateTime now, int newWordCount, RequestBehaviourVorn requestBehaviour, CancellationToken ct)
    {
        var headers = Header("locale", locale);
        // Converted to UTC so that the device's time zone doesn't matter: 23:00 at UTC+2 is sent
        // as 21:00 with a "Z" at the end. A DateTime of unspecified kind is taken as local time.
        // Adding to the dictionary is fine, as Header makes a new one for each call.
        headers["now_dt"] = now.ToUniversalTime().ToString("O", CultureInfo.InvariantCulture);
        return Get<List<T>>($"/nuvira/content/{Escape(userGuid)}?new_word_count={newWordCount}", headers, requestBehaviour, ct);
    }

    public Task<List<T>> GetPopQuizContentAsync<T>(string userGuid, string locale, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<List<T>>($"/nuvira/pop-quiz/{Escape(userGuid)}", Header("locale", locale), requestBehaviour, ct);

    /// <param name="page">Counted from 1.</param>
    public Task<GetWordCollectionResponse<T>> GetWordCollectionAsync<T>(
        string userGuid, string locale, int page, int pageSize, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<GetWordCollectionResponse<T>>(
            $"/nuvira/completed/{Escape(userGuid)}?page={page}&pageSize={pageSize}", Header("locale", locale), requestBehaviour, ct);

    /// <summary>
    /// No ids means no request, just an empty response. Otherwise the key is repeated for each id:
    /// "a" and "b c" become wordIds=a&amp;wordIds=b%20c.
    /// </summary>
    public Task<WordsResponse<T>> GetWordsAsync<T>(string locale, IReadOnlyList<string> wordIds, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        wordIds.Count == 0
            ? Task.FromResult(new WordsResponse<T>())
            : Get<WordsResponse<T>>($"/nuvira/words?{ParamsFromArray("wordIds", wordIds)}", Header("locale", locale), requestBehaviour, ct);

    public Task<GetWordListResponse<T>> GetWordListAsync<T>(string id, string locale, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<GetWordListResponse<T>>($"/nuvira/wordList/{Escape(id)}", Header("locale", locale), requestBehaviour, ct);

    public Task<GetAssignmentResponse<T>> GetAssignmentsAsync<T>(string locale, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<GetAssignmentResponse<T>>("/nuvira/assignment?history=true", Header("locale", locale), requestBehaviour, ct);

    /// <summary>A word that the backend doesn't know is missing from the map.</summary>
    public sealed class WordsResponse<T>
    {
        /// <summary>
        /// Starts empty rather than null, so the response made without a request can be read like a
        /// real one.
        /// </summary>
        [JsonPropertyName("data")] public Dictionary<string, T> Data { get; set; } = [];
        [JsonPropertyName("errors")] public Error[] Errors { get; set; } = [];

        public sealed class Error
        {
            [JsonPropertyName("message")] public string? Message { get; set; }
            [JsonPropertyName("id")] public string? Id { get; set; }
        }
    }
}
