using System.Diagnostics;
using Qov.Server;

namespace Qov.Bench;

/// <summary>What a request costs: the envelope both ways, the session and the rule, beside a bare request to the same server.</summary>
static class RequestBench
{
    const int Warm = 300, Count = 1000;

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("qov-bench").FullName;
        using (var server = LocalServer.Start(new() { DataFolder = folder }))
        using (var http = new HttpClient())
        {
            var envelope = new RequestBase { version = Deployment.Current.serverVersion };
            T Ask<T>(RequestParam<T> request) where T : ResponseParamBase, new()
            {
                envelope.Put(request);
                using var reply = http.PostAsync(server.Address + request.ApiName, new ByteArrayContent(envelope.ToBody())).Result;
                var answer = ResponseBase.FromBody(reply.Content.ReadAsByteArrayAsync().Result);
                envelope.session = answer.session;
                return answer.Get<T>();
            }
            string nonce = Ask(new GetNonceRequest()).nonce;
            envelope.uuid = Ask(new CreateUserRequest
            {
                nonce = nonce,
                signature = Signature.OfNewUser(nonce, Deployment.Current.userCreateSecret), backupId = "b"
            }).uuId;
            Ask(new LoginRequest { backupId = "b" });

            Console.WriteLine($"bare request    {Time(() => http.GetByteArrayAsync(server.Address + "/information/other.html").Wait()):0.00} ms");
            Console.WriteLine($"player's record {Time(() => Ask(new UserInfoRequest())):0.00} ms");
            int number = 0;
            Console.WriteLine($"a change, saved {Time(() => Ask(new UpdateCommentRequest { comment = $"{number++}" })):0.00} ms");
        }
        Directory.Delete(folder, recursive: true);
    }

    static double Time(Action action)
    {
        for (int i = 0; i < Warm; i++)
            action();
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Count; i++)
            action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / Count;
    }
}
