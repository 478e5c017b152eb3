/*
 * Pins the exact text that Json writes, what it accepts when reading, and which exception tells
 * broken text from text of the wrong shape. The private sample types mix fields, properties, a
 * renamed member, a private setter and an abstract base, so the expected strings settle how each
 * of these is treated. A last test reads the payload of a web token through the same shapes.
 */
using System.Text.Json.Serialization;

namespace Vorn.Engine.Tests.Net;

public sealed class JsonTests
{
    private enum Kind { None, Noun }

    private abstract class Event
    {
        /// <summary>
        /// Members of the base come before those of the derived kind in the text.
        /// </summary>
        public string Id = "e";
    }

    private sealed class Started : Event
    {
        public string? Word { get; set; }
        public int Number = 7;
    }

    private sealed class Envelope
    {
        /// <summary>
        /// Written as its number, yet read from its name in any case. As a key in Counts the same
        /// enum is written by name.
        /// </summary>
        [JsonPropertyName("event_type")] public Kind Kind = Kind.Noun;
        public Event? Data { get; set; }
        public float Share = 5;
        public double Small { get; private set; } = 0.25;
        /// <summary>
        /// 1,200,000 ticks of 100 ns are 0.12 s, written as .12 without trailing zeros.
        /// </summary>
        public DateTime When = new DateTime(2026, 5, 1, 10, 0, 0, DateTimeKind.Utc).AddTicks(1_200_000);
        public Dictionary<Kind, int> Counts = new() { [Kind.Noun] = 1 };
        public string? Nothing { get; set; }
    }

    [Fact]
    public void WritesMembersInOrderWithTheFieldsOfTheirRealKind()
    {
        var envelope = new Envelope { Data = new Started() };
        Assert.Equal(
            """{"event_type":1,"Data":{"Id":"e","Word":null,"Number":7},"Share":5.0,"Small":0.25,"When":"2026-05-01T10:00:00.12Z","Counts":{"Noun":1},"Nothing":null}""",
            Json.Write(envelope));
        Assert.Equal(
            """{"event_type":1,"Data":{"Id":"e","Number":7},"Share":5.0,"Small":0.25,"When":"2026-05-01T10:00:00.12Z","Counts":{"Noun":1}}""",
            Json.Write(envelope, omitNulls: true));
    }

    [Fact]
    public void ReadsWhatItKnowsAndKeepsTheRest()
    {
        var read = Json.Read<Envelope>("""{"event_type":"noun","Small":3,"unknown":[1],"When":"2026-05-01T12:00:00+02:00"}""")!;
        // Share is missing in the text and keeps its initial 5; Small takes a whole number through
        // its private setter.
        Assert.Equal((Kind.Noun, 5f, 3.0), (read.Kind, read.Share, read.Small));
        Assert.Equal(new DateTime(2026, 5, 1, 10, 0, 0), read.When.ToUniversalTime());
        Assert.Null(Json.Read<Envelope>(""));
    }

    /// <summary>
    /// The first two texts are no JSON at all. The others are valid JSON that does not fit an
    /// Envelope: a list, an unknown name, a word for a date.
    /// </summary>
    [Theory]
    [InlineData("<html>", typeof(JsonSyntaxException))]
    [InlineData("{\"Share\":", typeof(JsonSyntaxException))]
    [InlineData("[1]", typeof(JsonShapeException))]
    [InlineData("{\"event_type\":\"Verbally\"}", typeof(JsonShapeException))]
    [InlineData("{\"When\":\"soon\"}", typeof(JsonShapeException))]
    public void TellsBadTextFromTheWrongShape(string text, Type failure) =>
        Assert.Throws(failure, () => Json.Read<Envelope>(text));

    [Fact]
    public void ReadsATokensPayload()
    {
        Assert.Equal("x", JsonWebToken.ReadPayload<Dictionary<string, string>>("e30.eyJhIjoieCJ9.sign")!["a"]);
        // Text without dots has no payload part, which counts as a wrong shape.
        Assert.Throws<JsonShapeException>(() => JsonWebToken.ReadPayload<Started>("no token"));
    }
}
