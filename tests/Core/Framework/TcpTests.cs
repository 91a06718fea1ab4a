/*
 * Sends through TCP to a loopback listener and checks which packets are accepted, their order and
 * the counts afterwards. Packets are queued before Start, so the counts can be read while nothing
 * drains the queue.
 */
using System.Net;
using System.Net.Sockets;
using GwSystem.GwNet;

namespace Qov.Tests.Framework;

public class TcpTests
{
    [Fact]
    public void WhatFitsArrivesInOrderAndTheRestIsRefused()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var tcp = new TCP(ThreadPriority.Normal, 1 << 18, sendDataMaxSize: 4, defaultPoolSize: 2, sendParameterOnceMaxNum: 2);
        Assert.False(tcp.SendData([1], 1));

        tcp.SocketReCreate("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port, 1024, 1024, 1000, 1000);
        using var other = listener.AcceptTcpClient();
        Assert.True(SpinWait.SpinUntil(() => tcp.Connected, 5000));
        byte[] reused = new byte[5];
        for (byte i = 0; i < 5; i++)
        {
            // One array is overwritten for each packet, so the right bytes arrive below just if
            // SendData took a copy.
            Array.Fill(reused, i);
            Assert.True(tcp.SendData(reused, 4));
        }
        Assert.False(tcp.SendData(reused, 5));
        Assert.Equal((5, 0), tcp.Counts);
        tcp.Start();
        byte[] arrived = new byte[20];
        other.GetStream().ReadExactly(arrived);
        Assert.Equal(Enumerable.Range(0, 20).Select(static i => (byte)(i / 4)), arrived);

        tcp.Stop();
        // The sixth packet accepted, yet the second count ends at five.
        Assert.True(tcp.SendData([9], 1));
        tcp.Stop();
        Assert.Equal((0, 5), tcp.Counts);
        tcp.SocketDelete();
    }
}
