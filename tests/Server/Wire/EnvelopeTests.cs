/*
 * Sends payloads through the wire envelopes and checks what comes out. Put takes the payload,
 * ToBody turns the envelope into bytes, and FromBody with Get leads back to the record; the first
 * two tests do so with and without compression. The rest pin the JSON of a request envelope and
 * the refusal of bodies that can't be opened.
 */
using System.Net;
using System.Text;

namespace Qov.Tests.Wire;

public class EnvelopeTests
{
    /// <summary>Every length of text within some cipher blocks: a reply cut by a byte must not pass.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void RepliesOfAnyLengthArriveWhole(bool compress)
    {
        // Each 像 is three bytes in UTF-8, and 3 shares no factor with 16, so sixteen lengths in a
        // row leave every remainder of a 16-byte block when nothing is compressed.
        for (int length = 0; length < 64; length++)
        {
            var reply = new ErrorResponse { msg = new string('像', length), trace = "a\nb" };
            var envelope = new ResponseBase { session = "s", date = "2030-01-02 03:04:05" };
            envelope.Put(Json.ToBytes(reply), compress);

            var read = ResponseBase.FromBody(envelope.ToBody());

            Assert.Equal(("s", "2030-01-02 03:04:05"), (read.session, read.date));
            Assert.Equal((reply.msg, "a\nb"), (read.Get<ErrorResponse>().msg, read.Get<ErrorResponse>().trace));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void RequestsPassAFormDecoder(bool compress)
    {
        for (int i = 0; i < 50; i++) // Base64 of random bytes: some hold "+" and "/"
        {
            var envelope = new RequestBase { uuid = "u", date = 20300102030405, platform = 2 };
            envelope.Put(new UpdateCommentRequest { comment = "+ & = % \n 像" }, compress);
            string body = Encoding.UTF8.GetString(envelope.ToBody());
            // UrlDecode turns a bare "+" into a space, which would spoil the Base64. So the field
            // must still be escaped after this one decoding, with "%2B" for "+", and is unescaped
            // once more below.
            string field = WebUtility.UrlDecode(body["data=".Length..]); // what any web server hands to its program

            Assert.DoesNotContain('+', field);
            // The line break is gone: requests drop control characters, which leaves the two
            // spaces around it.
            Assert.Equal("+ & = %  像", RequestBase.FromBody(Encoding.UTF8.GetBytes(body)).Get<UpdateCommentRequest>().comment);
            Assert.Matches("^[0-9a-f]{16}$", Encoding.ASCII.GetString(Convert.FromBase64String(Uri.UnescapeDataString(field)), 0, 16));
        }
    }

    [Fact]
    public void AnEnvelopeHasItsKeysInOrder()
    {
        var envelope = new RequestBase { uuid = "u", session = "s", language = 1, date = 2, platform = 3, version = "v", lzAccept = 1 };
        // Put leaves param readable in ToText, and without compression lzEncode stays 0 although
        // lzAccept is 1.
        envelope.Put(new LeaderChangeRequest { teamNum = 1, statueSeq = TeamStatueRole.Left });
        Assert.Equal("""{"uuid":"u","session":"s","language":1,"date":2,"platform":3,"version":"v","lzAccept":1,"lzEncode":0,"param":{"teamNum":1,"statueSeq":2}}""",
            Json.ToText(envelope));
    }

    [Theory]
    [InlineData("")]
    [InlineData("<html>")]
    [InlineData("MDEyMzQ1Njc4OWFiY2RlZg==")] // a start vector and nothing else
    [InlineData("MDEyMzQ1Njc4OWFiY2RlZmdnZ2dnZ2dnZ2dnZ2dnZ2c=")] // another key
    public void OtherBodiesAreRefused(string body) =>
        Assert.ThrowsAny<Exception>(() => ResponseBase.FromBody(Encoding.UTF8.GetBytes(body)));
}
