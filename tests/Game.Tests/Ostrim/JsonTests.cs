using Quorvik.Ostrim;

namespace QV.Tests;

/// <summary>The JSON of the maker's SDK.</summary>
public sealed class JsonTests
{
    private readonly JsonSerializer _serializer = new(JsonSerializer.Wire);

    [Theory]
    [InlineData("007", 7)]
    [InlineData(" 1e3 ", 1000)]
    [InlineData("3000000000", 3_000_000_000L)]
    [InlineData("1.5e400", double.PositiveInfinity)]
    [InlineData("true", true)]
    [InlineData("null", null)]
    [InlineData("\"\\u00e9\\/\\n\"", "é/\n")]
    public void Values_are_read(string text, object? value) => Assert.Equal(value, JsonParser.Parse(text));

    [Theory]
    [InlineData("", "input contains no value")]
    [InlineData("+1", "unknown token")]
    [InlineData("12e-1", "cannot parse integer number")]
    [InlineData("true false", "extra characters at end")]
    [InlineData("[1,]", "unknown token")]
    [InlineData("{\"a\":1,}", "expected '\"'")]
    [InlineData("{\"a\" 1}", "expected ':'")]
    [InlineData("{\"a\":1", "expected ','")]
    [InlineData("\"a", "unterminated string")]
    [InlineData("\"\\u12\"", "unterminated unicode escape in string")]
    public void Damaged_texts_are_refused(string text, string reason) =>
        Assert.Equal($"Parse error: {reason}.", Assert.Throws<ParserException>(() => JsonParser.Parse(text)).Message);

    [Fact]
    public void Keys_without_a_member_are_skipped_with_a_warning()
    {
        var log = new OstrimLog(LogLevel.Warn, new OstrimLogBufferAppender(5));
        var purchase = new JsonSerializer(JsonSerializer.Wire, log: log).Deserialize<PostPurchaseRequest>("""{"UID":"upper","uid":"known"}""");
        Assert.Equal("known", purchase!.UserId);
        Assert.Contains("UID", Assert.Single(log.ExportLogs()), StringComparison.Ordinal);
    }

    [Fact]
    public void Only_errors_are_demoted_to_warnings()
    {
        var log = new OstrimLog(LogLevel.Error, new OstrimLogBufferAppender(5)) { ErrorLevelLoggingDisabled = true };
        log.Warn("hidden");
        log.Error("wrong");
        log.Fatal("{0} lost", 2);
        Assert.Collection(log.ExportLogs(), static line => Assert.Matches("Warn.*wrong", line), static line => Assert.Matches("Fatal.*2 lost", line));
        // The report that must not be repeated is only made by this thread.
        var other = new Thread(() => log.Error("refused"));
        other.Start();
        other.Join();
        Assert.Matches("Error.*refused", log.ExportLogs()[^1]);
    }

    [Fact]
    public void An_error_names_the_call_that_has_logged_it()
    {
        var log = new OstrimLog(LogLevel.Error, new OstrimLogBufferAppender(5));
        log.Error("wrong");
        Assert.Matches($@"wrong\s+at {typeof(JsonTests)}\.{nameof(An_error_names_the_call_that_has_logged_it)}\(", log.ExportLogs()[0]);
    }

    [Fact]
    public void Exported_logs_include_those_of_the_games_own_appender()
    {
        var log = new OstrimLog(LogLevel.Info, new OstrimLogBufferAppender(5), new OwnAppender());
        log.Info("started");
        Assert.Collection(log.ExportLogs(), static line => Assert.Matches("started", line), static line => Assert.Equal("own line", line));
    }

    private sealed class OwnAppender : IOstrimLogAppender, IOstrimLogExporter
    {
        public void Append(OstrimLogEvent entry) { }
        public string[] ExportLogs() => ["own line"];
    }

    [Fact]
    public void Deep_nesting_is_refused() => Assert.Throws<ParserException>(static () => JsonParser.Parse(new string('[', 1_000_000)));

    [Fact]
    public void Keys_are_sorted_without_regard_to_case()
    {
        var map = new Dictionary<string, object?> { ["b"] = 0.1, ["A"] = "\t\u0001é", ["a_b"] = null, ["ab"] = new[] { 1L } };
        Assert.Equal("""{"A":"\t\u0001é","ab":[1],"a_b":null,"b":0.1}""", _serializer.Serialize(map));
    }

    [Fact]
    public void Times_are_written_in_milliseconds_since_1970() =>
        Assert.Equal("""{"at":"\/Date(-1500)\/"}""", _serializer.Serialize(new Dictionary<string, object?> { ["at"] = DateTime.UnixEpoch.AddSeconds(-1.5) }));

    [Theory]
    [InlineData(0.1, 0.1)]
    [InlineData(0.00001, 0.00001)]
    [InlineData(-1.25e-7, -1.25e-7)]
    [InlineData(3e15, 3e15)]
    [InlineData(0.00001f, 0.00001)]
    [InlineData(double.NaN, null)]
    public void Decimals_can_be_read_again(object written, double? read) =>
        Assert.Equal(read, _serializer.Deserialize<double?>(_serializer.Serialize(written)));

    [Fact]
    public void Each_target_gets_its_own_members_of_a_purchase()
    {
        var request = new PostPurchaseRequest { AppId = "app", HasServerTimeOffset = true, PurchaseDetails = new() { PurchaseReceipt = "receipt" } };
        var stored = new JsonSerializer(JsonSerializer.Persistence).Serialize(request);
        Assert.Equal(request, new JsonSerializer(JsonSerializer.Persistence).Deserialize<PostPurchaseRequest>(stored));
        Assert.DoesNotContain("hasServerTimeOffset", _serializer.Serialize(request), StringComparison.Ordinal);
        Assert.DoesNotContain("receipt\"", new JsonSerializer(JsonSerializer.LogText).Serialize(request), StringComparison.Ordinal);
    }
}
