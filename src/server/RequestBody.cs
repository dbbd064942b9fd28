using System.IO.Compression;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace OSTREL.Server;

/// <summary>Reads what a request carries, as the text that the client has written and hashed.</summary>
static class RequestBody
{
    const int Largest = 1 << 20;
    const int LargestUnpacked = 4 << 20;

    public static async Task<string> Read(HttpRequest request)
    {
        if (request.ContentLength is not > 0 && request.Headers.TransferEncoding.Count == 0)
            return "";
        Reasons.TooLarge.Unless(request.ContentLength is null or <= Largest);

        var isPacked = request.Headers.ContentEncoding.ToString().Contains("gzip", StringComparison.OrdinalIgnoreCase);
        try
        {
            await using var source = isPacked ? new GZipStream(request.Body, CompressionMode.Decompress) : request.Body;
            using var unpacked = await Unpack(source);
            return new UTF8Encoding(false, throwOnInvalidBytes: true)
                .GetString(unpacked.GetBuffer(), 0, (int)unpacked.Length);
        }
        catch (BadHttpRequestException fault) when (fault.StatusCode == StatusCodes.Status413PayloadTooLarge)
        {
            throw new Refusal(Reasons.TooLarge);
        }
        catch (Exception fault) when (fault is InvalidDataException or DecoderFallbackException)
        {
            throw new Refusal(Reasons.UnreadableBody);
        }
    }

    /// <summary>A small parcel may unpack to more than this machine has room for.</summary>
    static async Task<MemoryStream> Unpack(Stream source)
    {
        var unpacked = new MemoryStream();
        var buffer = new byte[16 * 1024];
        for (int count; (count = await source.ReadAsync(buffer)) > 0;)
        {
            Reasons.TooLarge.Unless(unpacked.Length + count <= LargestUnpacked);
            unpacked.Write(buffer, 0, count);
        }
        return unpacked;
    }
}
