using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Wire;

namespace Vantorial.Schema.Tests;

public sealed class CapturedBodyTests
{
    private static readonly Player Change = new() { LeaderHeroId = "seer" };

    private static byte[] Caught(TCompactProtocol protocol, params ReadOnlySpan<QV.Wire.Record> records)
    {
        foreach (var record in records) record.Write(protocol);
        return protocol.Written.ToArray();
    }

    public static TheoryData<byte[]> Answers
    {
        get
        {
            var json = new TJSONProtocol();
            new Error(ErrorReason.Timeout, "slow").Write(json);
            Change.Write(json);
            QV.Wire.Record[] records = [new Error(ErrorReason.Timeout, "slow"), Change];
            return [TZlibTransport.Deflate(Caught(new TTinyProtocol(), records)), Caught(new TTinyProtocol(), records), Caught(new TCompactProtocol(), records),
                json.Written.ToArray()];
        }
    }

    [Theory]
    [MemberData(nameof(Answers))]
    public void A_response_is_recognized_with_its_profile_update(byte[] body)
    {
        var parts = CapturedBody.Read(body, Error.StaticShape);
        Assert.Equal("Error(, ErrorReason: Timeout, ErrorDetails: slow)", parts[0].Record.ToString());
        Assert.Equal("seer", Assert.IsType<Player>(parts[1].Record).LeaderHeroId);
        Assert.Equal(2, parts.Count);
    }

    [Fact]
    public void A_configuration_is_recognized_by_its_fields()
    {
        var data = (Data)new RecordGenerator(seed: 3).Make(Data.StaticShape);
        var part = Assert.Single(CapturedBody.Read(TZlibTransport.Deflate(Caught(new TTinyProtocol(), data))));
        Assert.Equal(data.Heroes.Keys, Assert.IsType<Data>(part.Record).Heroes.Keys);
        Assert.Empty(part.Others);
    }

    [Fact]
    public void Other_data_is_rejected() => Assert.Throws<TProtocolException>(() => CapturedBody.Read("<html>not found</html>"u8.ToArray()));
}
